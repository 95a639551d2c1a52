using SkiaSharp;

namespace QuietPieces.Engine;

/// <summary>The paints and samplings that everything shares, so that painting makes no objects.</summary>
internal static class Brush
{
    private static readonly SKSamplingOptions Between = new(SKFilterMode.Linear, SKMipmapMode.Linear);
    private static readonly SKSamplingOptions Nearest = new(SKFilterMode.Linear, SKMipmapMode.Nearest);
    private static readonly SKSamplingOptions Exact = new(SKFilterMode.Nearest);

    /// <summary>Of a pixel: a processor mixes in sixteenths.</summary>
    private const float Unseen = 1 / 32f;
    private static readonly SKPaint Solid = new() { IsAntialias = true };
    private static readonly SKPaint Tinted = new() { IsAntialias = true };
    private static readonly SKRoundRect Round = new();
    private static readonly SKPoint[] Corners = new SKPoint[4];
    private static readonly Dictionary<Color32, SKColorFilter> Tints = [];

    /// <summary>Mipmaps keep shrunken pictures calm. To mix two of them takes a processor forty times as long.</summary>
    public static SKSamplingOptions Smooth => Renderer.Card is null ? Nearest : Between;

    /// <summary>
    /// For a part of a picture at its place. Where each of its pixels falls on one of the window there is nothing to smooth,
    /// and a processor takes a quarter of the time.
    /// </summary>
    public static SKSamplingOptions SmoothAt(SKCanvas canvas, SKRect from, SKRect to)
    {
        if (Renderer.Card is not null) return Between;
        var matrix = canvas.TotalMatrix;
        if (matrix is not { ScaleX: > 0, ScaleY: > 0, SkewX: 0, SkewY: 0 }) return Nearest;
        to = matrix.MapRect(to);
        return IsWhole(to.Left - from.Left, to.Right - from.Right) && IsWhole(to.Top - from.Top, to.Bottom - from.Bottom) ? Exact : Nearest;

        static bool IsWhole(float first, float last)
        {
            float pixels = MathF.Round(first);
            return MathF.Abs(first - pixels) < Unseen && MathF.Abs(last - pixels) < Unseen;
        }
    }

    public static SKPaint Fill(Color color, float alpha, bool smooth = true)
    {
        Solid.IsAntialias = smooth;
        Solid.ColorF = new SKColorF(color.R, color.G, color.B, color.A * alpha);
        return Solid;
    }

    /// <summary>For pictures: texture times colour.</summary>
    public static SKPaint Tint(Color color, float alpha)
    {
        Tinted.ColorF = new SKColorF(1, 1, 1, color.A * alpha);
        Tinted.ColorFilter = TintFilter(color);
        return Tinted;
    }

    /// <summary>Null where white changes nothing.</summary>
    public static SKColorFilter? TintFilter(Color color)
    {
        Color32 key = color.WithAlpha(1);
        if (key is { R: 255, G: 255, B: 255 }) return null;
        if (Tints.TryGetValue(key, out var filter)) return filter;
        // A colour that is tweened passes through many tones; they needn't stay.
        if (Tints.Count > 512) Tints.Clear();
        return Tints[key] = SKColorFilter.CreateBlendMode(new SKColor(key.R, key.G, key.B), SKBlendMode.Modulate);
    }

    /// <summary>A part of a texture, given in fractions from its lower left corner.</summary>
    public static void Picture(SKCanvas canvas, Texture texture, Rect uv, SKRect to, Color color, float alpha)
    {
        if (texture.ForDrawing() is not { } image) return;
        var from = new SKRect(uv.X * texture.Width, (1 - uv.Top) * texture.Height, uv.Right * texture.Width, (1 - uv.Y) * texture.Height);
        canvas.DrawImage(image, from, to, SmoothAt(canvas, from, to), Tint(color, alpha));
    }

    public static SKRoundRect RoundRect(SKRect rect, float radius)
    {
        radius = MathF.Min(radius, MathF.Min(rect.Width, rect.Height) / 2);
        Round.SetRect(rect, radius, radius);
        return Round;
    }

    public static SKRoundRect RoundRect(SKRect rect, float topLeft, float topRight, float bottomRight, float bottomLeft)
    {
        Corners[0] = new SKPoint(topLeft, topLeft);
        Corners[1] = new SKPoint(topRight, topRight);
        Corners[2] = new SKPoint(bottomRight, bottomRight);
        Corners[3] = new SKPoint(bottomLeft, bottomLeft);
        Round.SetRectRadii(rect, Corners);
        return Round;
    }
}
