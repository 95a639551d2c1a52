using SkiaSharp;

namespace QuietPieces.Game.Home;

/// <summary>A picture over which its colours run from below, with a soft edge.</summary>
internal sealed class RevealEffect : Effect
{
    public const string Name = "Reveal";
    private const string ColorTex = "_ColorTex", MaskPos = "_MaskPos", MaskYRatio = "_MaskYRatio", Radius = "_RoundRadius", Ground = "_BG";

    /// <summary>Between these places of the mask the edge passes over the picture.</summary>
    private const float Begins = -0.6f, Ends = 0.85f;

    public override IReadOnlyCollection<string> Values { get; } = [ColorTex, MaskPos, MaskYRatio, Radius, Ground];

    public override void Draw(in DrawCall call)
    {
        var material = call.Material!;
        var coloured = material.GetTexture(ColorTex);
        float done = Math.Clamp((material.GetFloat(MaskPos) - Begins) / (Ends - Begins), 0, 1);
        for (int i = 0; i < call.Mesh.Count / 4; i++)
        {
            var place = call.BeginRound(i, material.GetVector(Radius));
            call.DrawColor(i, place, material.GetColor(Ground));
            call.DrawPicture(i, place);
            float softness = MathF.Max(0.02f, material.GetFloat(MaskYRatio));
            if (coloured is not null) DrawColours(call with { Texture = coloured }, i, place, done, softness);
            call.End();
        }
    }

    private static void DrawColours(in DrawCall call, int i, SKRect place, float done, float softness)
    {
        float soft = softness * place.Height / 2, edge = place.Bottom - done * (place.Height + soft);
        using var shader = SKShader.CreateLinearGradient(
            new SKPoint(0, edge), new SKPoint(0, edge + soft), [SKColors.Transparent, SKColors.Black], SKShaderTileMode.Clamp);
        using var mask = new SKPaint { Shader = shader, BlendMode = SKBlendMode.DstIn };
        call.Canvas.SaveLayer(place, null);
        call.DrawPicture(i, place);
        call.Canvas.DrawRect(place, mask);
        call.Canvas.Restore();
    }

    [Asset("ResArt/Material/ImageCell/Today87Animation")]
    private static Material Make()
    {
        Effects.Register(Name, new RevealEffect());
        return new Material(Name);
    }
}
