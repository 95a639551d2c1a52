using SkiaSharp;

namespace QuietPieces.Base.Ui;

[Flags]
public enum PageSides
{
    Left = 1,
    Right = 2,

    /// <summary>Above and below.</summary>
    Ends = 4,
    All = Left | Right | Ends,

    /// <summary>The lower end of a picture, which looks cut where its sides are soft.</summary>
    Foot = 8,
}

/// <summary>
/// Lets what lies below it fade into the page where the window goes on beyond the canvas, so that no picture ends in mid-air.
/// In a window of the canvas's own proportions it draws nothing.
/// </summary>
internal sealed class PageEdge(PageSides sides, Color ground) : Effect
{
    public const float Way = 120;

    /// <summary>Beyond the edge, whose last pixels belong to the picture in part.</summary>
    private const float Over = 4;
    private static readonly SKPaint Paint = new();
    private static readonly Dictionary<(PageSides, Color), Material> Materials = [];

    static PageEdge() => Statics.OnReset(Materials.Clear);

    public static Material Of(PageSides sides, Color ground)
    {
        if (Materials.TryGetValue((sides, ground), out var material)) return material;
        string name = $"{nameof(PageEdge)} {sides} {ground}";
        Effects.Register(name, new PageEdge(sides, ground));
        return Materials[(sides, ground)] = new Material(name);
    }

    public override void Draw(in DrawCall call)
    {
        var window = Screen.Window;
        bool wide = window.X < -1, tall = window.Y < -1 && sides.HasFlag(PageSides.Ends);
        if (!wide && !tall) return;
        for (int i = 0; i < call.Mesh.Count / 4; i++)
        {
            var place = call.Begin(i);
            if (wide && sides.HasFlag(PageSides.Left)) Fade(call, place with { Left = place.Left - Over, Right = place.Left + Way },
                new(place.Left, 0), new(place.Left + Way, 0));
            if (wide && sides.HasFlag(PageSides.Right)) Fade(call, place with { Left = place.Right - Way, Right = place.Right + Over },
                new(place.Right, 0), new(place.Right - Way, 0));
            if (wide && sides.HasFlag(PageSides.Foot)) Fade(call, place with { Top = place.Bottom - Way, Bottom = place.Bottom + Over },
                new(0, place.Bottom), new(0, place.Bottom - Way));
            // A page that scrolls is cut at the edges of the canvas, not where the picture ends.
            float end = Screen.Height;
            if (tall && place.Top <= 0 && place.Bottom > 0) Fade(call, place with { Top = -Over, Bottom = MathF.Min(Way, place.Bottom) },
                default, new(0, Way));
            if (tall && place.Bottom >= end && place.Top < end) Fade(call, place with { Top = end - Way, Bottom = end + Over },
                new(0, end), new(0, end - Way));
            call.End();
        }
    }

    private void Fade(in DrawCall call, SKRect area, SKPoint from, SKPoint to)
    {
        SKColorF Ground(float alpha) => new(ground.R, ground.G, ground.B, alpha);
        SKColorF[] colors = [Ground(call.Alpha), Ground(0)];
        using var shader = SKShader.CreateLinearGradient(from, to, colors, SKColorSpace.CreateSrgb(), SKShaderTileMode.Clamp);
        Paint.Shader = shader;
        call.Canvas.DrawRect(area, Paint);
        Paint.Shader = null;
    }
}
