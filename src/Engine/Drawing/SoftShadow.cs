using SkiaSharp;

namespace QuietPieces.Engine;

/// <summary>A blurred shadow behind its image, in the image's shape.</summary>
public sealed class SoftShadow : Component
{
    [Setting] private List<ShadowLayer> _layers = [];

    internal IReadOnlyList<ShadowLayer> Layers => _layers;

    /// <summary>Offset with y up, as everywhere.</summary>
    public void Layer(Vector2 offset, float blur, Color color)
    {
        _layers.Add(new ShadowLayer(offset, blur, color));
        if (Owner is { } owner) Changes.Mark(owner);
    }

    /// <summary>How far it reaches beyond its image.</summary>
    internal float Reach => _layers.Count == 0 ? 0 : _layers.Max(l => l.Blur + MathF.Max(MathF.Abs(l.Offset.X), MathF.Abs(l.Offset.Y)));

    internal void Paint(in PaintCall call)
    {
        if (Owner.Parts.Graphic is not { } graphic) return;
        var image = graphic as Image;
        var sprite = image?.Radius > 0 ? null : image?.Shown;
        foreach (var layer in _layers)
        {
            float alpha = call.Alpha * graphic.Color.A;
            if (alpha <= 0) continue;
            float scale = call.Upright ? call.Matrix.M11 : 1;
            var place = Place.Begin(call, Transform.Rect);
            var rect = place.Rect;
            rect.Offset(layer.Offset.X * scale, -layer.Offset.Y * scale);
            if (sprite is null) ShadowPictures.Box(call.Canvas, rect, (image?.Radius ?? 0) * scale, layer.Blur * scale, layer.Color, alpha);
            else ShadowPictures.Shape(call.Canvas, sprite, rect, layer.Blur * scale, layer.Color, alpha);
            place.End(call);
        }
    }
}

internal readonly record struct ShadowLayer(Vector2 Offset, float Blur, Color Color);

/// <summary>Blurred shapes: drawn once per radius and blur, then stretched like any picture with a border.</summary>
internal static class ShadowPictures
{
    private const int MostKept = 64;
    private static readonly Dictionary<(int Radius, int Blur), Texture> Boxes = [];
    private static readonly Dictionary<(int Texture, Rect Part, int Width, int Height, int Blur), Texture> Shapes = [];

    static ShadowPictures() => Statics.OnReset(Clear);

    public static void Box(SKCanvas canvas, SKRect rect, float radius, float blur, Color color, float alpha)
    {
        int r = (int)MathF.Round(MathF.Min(radius, MathF.Min(rect.Width, rect.Height) / 2)), b = Math.Max(1, (int)MathF.Round(blur));
        if (!Boxes.TryGetValue((r, b), out var texture))
        {
            if (Boxes.Count >= MostKept) Clear();
            int side = 2 * (r + 2 * b) + 2;
            Boxes[(r, b)] = texture = Draw(side, side, b, (c, paint) => c.DrawRoundRect(new SKRect(b, b, side - b, side - b), r, r, paint));
        }

        if (texture.ForDrawing() is not { } picture) return;
        float border = r + 2 * b, size = texture.Width;
        rect.Inflate(b, b);
        float edge = MathF.Min(border, MathF.Min(rect.Width, rect.Height) / 2);
        Span<float> from = [0, border, size - border, size];
        Span<float> x = [rect.Left, rect.Left + edge, rect.Right - edge, rect.Right], y = [rect.Top, rect.Top + edge, rect.Bottom - edge, rect.Bottom];
        var tint = Brush.Tint(color, alpha);
        tint.IsAntialias = false;
        for (int row = 0; row < 3; row++)
        {
            for (int column = 0; column < 3; column++)
            {
                var to = new SKRect(x[column], y[row], x[column + 1], y[row + 1]);
                if (to.Width > 0 && to.Height > 0) canvas.DrawImage(picture, new SKRect(from[column], from[row], from[column + 1], from[row + 1]), to, Brush.Smooth, tint);
            }
        }

        tint.IsAntialias = true;
    }

    /// <summary>The outline of a picture with clear parts.</summary>
    public static void Shape(SKCanvas canvas, Sprite sprite, SKRect rect, float blur, Color color, float alpha)
    {
        int b = Math.Max(1, (int)MathF.Round(blur)), width = (int)MathF.Ceiling(rect.Width), height = (int)MathF.Ceiling(rect.Height);
        if (width <= 0 || height <= 0) return;
        var key = (sprite.Texture.Id, sprite.Rect, width, height, b);
        if (!Shapes.TryGetValue(key, out var texture))
        {
            if (Shapes.Count >= MostKept) Clear();
            using var pixels = sprite.Texture.CopyPixels();
            Shapes[key] = texture = Draw(width + 2 * b, height + 2 * b, b, (c, paint) =>
            {
                using var white = SKColorFilter.CreateBlendMode(SKColors.White, SKBlendMode.SrcIn);
                using var soft = SKImageFilter.CreateBlur(b / 2f, b / 2f);
                using var shape = new SKPaint { ColorFilter = white, ImageFilter = soft };
                c.DrawBitmap(pixels, Space.ToSkia(sprite.PixelsFromTop), new SKRect(b, b, b + width, b + height), Brush.Smooth, shape);
            });
        }

        if (texture.ForDrawing() is { } picture) canvas.DrawImage(picture, new SKRect(rect.Left - b, rect.Top - b, rect.Right + b, rect.Bottom + b), Brush.Smooth, Brush.Tint(color, alpha));
    }

    private static Texture Draw(int width, int height, int blur, Action<SKCanvas, SKPaint> paint)
    {
        var pixels = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(pixels);
        canvas.Clear();
        // A blur of so many units, as designers write it, has half of that as its deviation.
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur / 2f);
        using var white = new SKPaint { Color = SKColors.White, IsAntialias = true, MaskFilter = soft };
        paint(canvas, white);
        pixels.SetImmutable();
        return new Texture(SKImage.FromBitmap(pixels));
    }

    private static void Clear()
    {
        foreach (var texture in Boxes.Values.Concat(Shapes.Values)) texture.Dispose();
        Boxes.Clear();
        Shapes.Clear();
    }
}
