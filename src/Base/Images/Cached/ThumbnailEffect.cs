using SkiaSharp;

namespace QuietPieces.Base.Images;

/// <summary>A rounded thumbnail that says by its colours how far the player has come.</summary>
internal sealed class ThumbnailEffect : Effect
{
    public const string Name = "Thumbnail";

    /// <summary>From 0, the picture, to 1, all grey.</summary>
    public const string Grey = "_Grey";
    private static readonly Dictionary<float, SKPaint> Paints = [];

    public override IReadOnlyCollection<string> Values { get; } = ["_RoundRadius", "_Corner", "_BG", Grey, "_TransparentCoverIndex"];

    public override void Draw(in DrawCall call)
    {
        var material = call.Material!;
        var corners = material.GetVector("_RoundRadius");
        if (material.GetVector("_Corner") is { X: > 0 } corner) corners = new Vector4(corner.X);
        float grey = material.GetFloat(Grey);
        // Pictures that the player has begun may have holes; something quiet lies behind them.
        var behind = material.GetInt("_TransparentCoverIndex") switch
        {
            1 => UIColorHelper.JigsawGreyMaskColor,
            2 => UIColorHelper.JigsawFullMaskColor,
            _ => material.GetColor("_BG"),
        };
        bool covers = call is { Alpha: >= 1, Texture.Covers: true };
        for (int i = 0; i < call.Mesh.Count / 4; i++)
        {
            var place = call.BeginRound(i, corners);
            if (!covers || call.Mesh[i * 4].Color.A < 255) call.DrawColor(i, place, behind);
            if (grey > 0) call.Canvas.SaveLayer(place, PaintFor(grey));
            call.DrawPicture(i, place);
            if (grey > 0) call.Canvas.Restore();
            call.End();
        }
    }

    private static SKPaint PaintFor(float grey)
    {
        if (Paints.TryGetValue(grey, out var paint)) return paint;
        float r = 0.299f * grey, g = 0.587f * grey, b = 0.114f * grey, own = 1 - grey;
        return Paints[grey] = new SKPaint
        {
            ColorFilter = SKColorFilter.CreateColorMatrix([r + own, g, b, 0, 0, r, g + own, b, 0, 0, r, g, b + own, 0, 0, 0, 0, 0, 1, 0]),
        };
    }
}
