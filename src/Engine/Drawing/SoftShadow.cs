using SkiaSharp;

namespace QuietPieces.Engine;

/// <summary>A blurred shadow behind its image, in the image's shape.</summary>
public sealed class SoftShadow : Component
{
    [Setting] private List<ShadowLayer> _layers = [];

    /// <summary>Offset with y up, as everywhere.</summary>
    public void Layer(Vector2 offset, float blur, Color color)
    {
        _layers.Add(new ShadowLayer(offset, blur, color));
        if (Owner is { } owner) Changes.Mark(owner);
    }

    /// <summary>How far it reaches beyond its image, in own units.</summary>
    internal float Reach
    {
        get
        {
            float reach = 0;
            foreach (var layer in _layers) reach = MathF.Max(reach, ShadowPictures.Margin(layer.Blur) + MathF.Max(MathF.Abs(layer.Offset.X), MathF.Abs(layer.Offset.Y)));
            return reach;
        }
    }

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
            if (sprite is null) ShadowPictures.Box(call.Canvas, rect, scale, image?.Radius ?? 0, layer.Blur, layer.Color, alpha);
            else ShadowPictures.Shape(call.Canvas, sprite, rect, scale, layer.Blur, layer.Color, alpha);
            place.End(call);
        }
    }
}

internal readonly record struct ShadowLayer(Vector2 Offset, float Blur, Color Color);

/// <summary>
/// Blurred shapes: drawn once per radius and blur, then stretched like any picture with a border.
/// Sizes are those of the image itself, so one that grows on its way in needs no new ones.
/// </summary>
internal static class ShadowPictures
{
    private const int MostKept = 64;
    private static readonly Dictionary<(int Width, int Height, int Radius, int Blur), Texture> Boxes = [];
    private static readonly Dictionary<(int Texture, Rect Part, int Width, int Height, int Blur), Texture> Shapes = [];

    static ShadowPictures() => Statics.OnReset(Clear);

    /// <summary>How far a blur can be seen beyond its shape.</summary>
    public static int Margin(float blur) => (int)MathF.Ceiling(Whole(blur) * 1.5f);

    public static void Box(SKCanvas canvas, SKRect rect, float scale, float radius, float blur, Color color, float alpha)
    {
        float width = rect.Width / scale, height = rect.Height / scale;
        if (!(width > 0 && height > 0)) return;
        int r = (int)MathF.Round(MathF.Min(radius, MathF.Min(width, height) / 2)), b = Whole(blur), margin = Margin(blur);
        // A side that is too short to be stretched gets a picture of its own length.
        int exactWidth = width < 2 * (r + margin) ? (int)MathF.Ceiling(width) : 0, exactHeight = height < 2 * (r + margin) ? (int)MathF.Ceiling(height) : 0;
        int border = r + 2 * margin;
        if (!Boxes.TryGetValue((exactWidth, exactHeight, r, b), out var texture))
        {
            if (Boxes.Count >= MostKept) Clear();
            int w = exactWidth > 0 ? exactWidth + 2 * margin : 2 * border + 2, h = exactHeight > 0 ? exactHeight + 2 * margin : 2 * border + 2;
            Boxes[(exactWidth, exactHeight, r, b)] = texture = DrawBox(w, h, r, b);
        }

        if (texture.ForDrawing() is not { } picture) return;
        rect.Inflate(margin * scale, margin * scale);
        float endX = exactWidth > 0 ? texture.Width / 2f : border, endY = exactHeight > 0 ? texture.Height / 2f : border;
        float toX = exactWidth > 0 ? rect.Width / 2 : border * scale, toY = exactHeight > 0 ? rect.Height / 2 : border * scale;
        Span<float> fromX = [0, endX, texture.Width - endX, texture.Width], fromY = [0, endY, texture.Height - endY, texture.Height];
        Span<float> x = [rect.Left, rect.Left + toX, rect.Right - toX, rect.Right], y = [rect.Top, rect.Top + toY, rect.Bottom - toY, rect.Bottom];
        var tint = Brush.Tint(color, alpha);
        tint.IsAntialias = false;
        for (int row = 0; row < 3; row++)
        {
            for (int column = 0; column < 3; column++)
            {
                var to = new SKRect(x[column], y[row], x[column + 1], y[row + 1]);
                if (to.Width > 0 && to.Height > 0) canvas.DrawImage(picture, new SKRect(fromX[column], fromY[row], fromX[column + 1], fromY[row + 1]), to, Brush.Smooth, tint);
            }
        }

        tint.IsAntialias = true;
    }

    /// <summary>The outline of a picture with clear parts.</summary>
    public static void Shape(SKCanvas canvas, Sprite sprite, SKRect rect, float scale, float blur, Color color, float alpha)
    {
        int b = Whole(blur), margin = Margin(blur), width = (int)MathF.Ceiling(rect.Width / scale), height = (int)MathF.Ceiling(rect.Height / scale);
        if (width <= 0 || height <= 0) return;
        var key = (sprite.Texture.Id, sprite.Rect, width, height, b);
        if (!Shapes.TryGetValue(key, out var texture))
        {
            if (Shapes.Count >= MostKept) Clear();
            Shapes[key] = texture = DrawShape(sprite, width, height, b);
        }

        rect.Inflate(margin * scale, margin * scale);
        if (texture.ForDrawing() is { } picture) canvas.DrawImage(picture, rect, Brush.Smooth, Brush.Tint(color, alpha));
    }

    private static int Whole(float blur) => Math.Max(1, (int)MathF.Round(blur));

    private static Texture DrawBox(int width, int height, int radius, int blur)
    {
        int margin = Margin(blur);
        // A blur of so many units, as designers write it, has half of that as its deviation.
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur / 2f);
        using var white = new SKPaint { Color = SKColors.White, IsAntialias = true, MaskFilter = soft };
        return Draw(width, height, canvas => canvas.DrawRoundRect(new SKRect(margin, margin, width - margin, height - margin), radius, radius, white));
    }

    private static Texture DrawShape(Sprite sprite, int width, int height, int blur)
    {
        int margin = Margin(blur);
        using var pixels = sprite.Texture.CopyPixels();
        using var white = SKColorFilter.CreateBlendMode(SKColors.White, SKBlendMode.SrcIn);
        using var soft = SKImageFilter.CreateBlur(blur / 2f, blur / 2f);
        using var shape = new SKPaint { ColorFilter = white, ImageFilter = soft };
        return Draw(width + 2 * margin, height + 2 * margin, canvas => canvas.DrawBitmap(pixels, Space.ToSkia(sprite.PixelsFromTop), new SKRect(margin, margin, margin + width, margin + height), Brush.Smooth, shape));
    }

    private static Texture Draw(int width, int height, Action<SKCanvas> paint)
    {
        var pixels = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(pixels);
        canvas.Clear();
        paint(canvas);
        return Texture.Of(pixels);
    }

    private static void Clear()
    {
        foreach (var texture in Boxes.Values.Concat(Shapes.Values)) texture.Dispose();
        Boxes.Clear();
        Shapes.Clear();
    }
}
