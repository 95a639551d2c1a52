using SkiaSharp;

namespace QuietPieces.Engine;

/// <summary>
/// Blurred shapes: drawn once per radius, blur and colour, then stretched like any picture with a border.
/// Sizes are those of the image itself, so one that grows on its way in needs no new ones.
/// </summary>
internal static class ShadowPictures
{
    /// <summary>Above this, those go that the last drawings didn't need. What is on the screen stays, however much it is.</summary>
    private const int MostBytes = 16 << 20;

    /// <summary>For one picture in the window's pixels.</summary>
    private const int MostPixels = 768 * 768;
    private static readonly Dictionary<Key, Kept> All = [];
    private static int _bytes;
    private static int _drawing;

    /// <summary>Pixels for a canvas unit, and the drawing that first had so many. A window that is pulled at would need new pictures each time.</summary>
    private static float _scale;
    private static int _scaleSince;

    static ShadowPictures() => Statics.OnReset(() => Drop(static _ => true));

    /// <summary>How far a blur can be seen beyond its shape.</summary>
    public static int Margin(float blur) => (int)MathF.Ceiling(Whole(blur) * 1.5f);

    /// <summary>The whole scene is about to be drawn.</summary>
    public static void BeginDrawing() => _drawing++;

    public static void Box(SKCanvas canvas, SKRect rect, Vector2 size, Vector2 scale, float radius, float blur, Color color, float alpha)
    {
        if (!(size.X > 0 && size.Y > 0)) return;
        int r = (int)MathF.Round(MathF.Min(radius, MathF.Min(size.X, size.Y) / 2)), b = Whole(blur), margin = Margin(blur);
        // A side that is too short to be stretched gets a picture of its own length.
        int exactWidth = size.X < 2 * (r + margin) ? (int)MathF.Ceiling(size.X) : 0, exactHeight = size.Y < 2 * (r + margin) ? (int)MathF.Ceiling(size.Y) : 0;
        int border = r + 2 * margin;
        var key = new Key(0, default, exactWidth, exactHeight, r, b, color.WithAlpha(1));
        if (Find(key) is not { } texture)
        {
            int w = exactWidth > 0 ? exactWidth + 2 * margin : 2 * border + 2, h = exactHeight > 0 ? exactHeight + 2 * margin : 2 * border + 2;
            texture = Keep(key, DrawBox(w, h, r, b, key.Color));
        }

        if (texture.ForDrawing() is not { } picture) return;
        rect.Inflate(margin * scale.X, margin * scale.Y);
        float endX = exactWidth > 0 ? texture.Width / 2f : border, endY = exactHeight > 0 ? texture.Height / 2f : border;
        float toX = exactWidth > 0 ? rect.Width / 2 : border * scale.X, toY = exactHeight > 0 ? rect.Height / 2 : border * scale.Y;
        Span<float> fromX = [0, endX, texture.Width - endX, texture.Width], fromY = [0, endY, texture.Height - endY, texture.Height];
        Span<float> x = [rect.Left, rect.Left + toX, rect.Right - toX, rect.Right], y = [rect.Top, rect.Top + toY, rect.Bottom - toY, rect.Bottom];
        var tint = Brush.Tint(Color.White, color.A * alpha);
        tint.IsAntialias = false;
        for (int row = 0; row < 3; row++)
        {
            for (int column = 0; column < 3; column++)
            {
                var to = new SKRect(x[column], y[row], x[column + 1], y[row + 1]);
                if (to.Width <= 0 || to.Height <= 0) continue;
                // Most of it is one colour, and covered by whatever casts it.
                if (row == 1 && column == 1 && exactWidth + exactHeight == 0) canvas.DrawRect(to, Brush.Fill(color, alpha, smooth: false));
                else canvas.DrawImage(picture, new SKRect(fromX[column], fromY[row], fromX[column + 1], fromY[row + 1]), to, Brush.Smooth, tint);
            }
        }

        tint.IsAntialias = true;
    }

    /// <summary>
    /// Two layers around an upright box of its own size, as one picture in the window's pixels: not to stretch it takes a processor a fifth of the time.
    /// False: it is too large for that, or the window has this size for the first time.
    /// </summary>
    public static bool Both(in PaintCall call, Rect own, float radius, ShadowLayer first, ShadowLayer second, float reach)
    {
        var window = call.Canvas.TotalMatrix;
        float scale = window.ScaleX;
        if (scale != _scale) (_scale, _scaleSince) = (scale, _drawing);
        int width = (int)MathF.Ceiling((own.Width + 2 * reach) * scale), height = (int)MathF.Ceiling((own.Height + 2 * reach) * scale);
        if (_drawing <= _scaleSince || window is not { SkewX: 0, SkewY: 0 } || (long)width * height > MostPixels) return false;
        var key = new Key(0, own with { X = 0, Y = 0 }, width, height, 0, 0, default, new InPixels(scale, radius, first, second));
        var texture = Find(key) ?? Keep(key, DrawBoth(key, reach));
        if (texture.ForDrawing() is not { } picture) return true;
        var place = Space.ToSkia(Space.Box(own, call.Matrix));
        float left = MathF.Round((place.Left - reach) * scale + window.TransX), top = MathF.Round((place.Top - reach) * scale + window.TransY);
        call.Canvas.DrawImage(picture, SKRect.Create((left - window.TransX) / scale, (top - window.TransY) / scale, width / scale, height / scale), Brush.Smooth, Brush.Tint(Color.White, 1));
        return true;
    }

    /// <summary>The outline of a picture with clear parts.</summary>
    public static void Shape(SKCanvas canvas, Sprite sprite, SKRect rect, Vector2 size, Vector2 scale, float blur, Color color, float alpha)
    {
        int b = Whole(blur), margin = Margin(blur), width = (int)MathF.Ceiling(size.X), height = (int)MathF.Ceiling(size.Y);
        if (width <= 0 || height <= 0) return;
        var key = new Key(sprite.Texture.Id, sprite.Rect, width, height, 0, b, color.WithAlpha(1));
        var texture = Find(key) ?? Keep(key, DrawShape(sprite, width, height, b, key.Color));
        rect.Inflate(margin * scale.X, margin * scale.Y);
        if (texture.ForDrawing() is { } picture) canvas.DrawImage(picture, rect, Brush.Smooth, Brush.Tint(Color.White, color.A * alpha));
    }

    private static int Whole(float blur) => Math.Max(1, (int)MathF.Round(blur));

    private static Texture DrawBox(int width, int height, int radius, int blur, Color32 color)
    {
        int margin = Margin(blur);
        // A blur of so many units, as designers write it, has half of that as its deviation.
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur / 2f);
        using var paint = new SKPaint { Color = new SKColor(color.R, color.G, color.B), IsAntialias = true, MaskFilter = soft };
        return Draw(width, height, canvas => canvas.DrawRoundRect(new SKRect(margin, margin, width - margin, height - margin), radius, radius, paint));
    }

    private static Texture DrawBoth(Key key, float reach) => Offscreen.Draw(key.Width, key.Height, canvas =>
    {
        var (scale, radius, first, second) = key.Pixels;
        canvas.Scale(scale);
        foreach (var layer in new[] { first, second })
        {
            var place = SKRect.Create(reach + layer.Offset.X, reach - layer.Offset.Y, key.Part.Width, key.Part.Height);
            Box(canvas, place, key.Part.Size, Vector2.One, radius, layer.Blur, layer.Color, 1);
        }
    });

    private static Texture DrawShape(Sprite sprite, int width, int height, int blur, Color32 color)
    {
        int margin = Margin(blur);
        using var pixels = sprite.Texture.CopyPixels();
        using var only = SKColorFilter.CreateBlendMode(new SKColor(color.R, color.G, color.B), SKBlendMode.SrcIn);
        using var soft = SKImageFilter.CreateBlur(blur / 2f, blur / 2f);
        using var shape = new SKPaint { ColorFilter = only, ImageFilter = soft };
        return Draw(width + 2 * margin, height + 2 * margin, canvas =>
            canvas.DrawBitmap(pixels, Space.ToSkia(sprite.PixelsFromTop), new SKRect(margin, margin, margin + width, margin + height), Brush.Smooth, shape));
    }

    private static Texture Draw(int width, int height, Action<SKCanvas> paint)
    {
        var pixels = new SKBitmap(new SKImageInfo(width, height, Renderer.Kind, SKAlphaType.Premul));
        using var canvas = new SKCanvas(pixels);
        canvas.Clear();
        paint(canvas);
        return Texture.Of(pixels);
    }

    private static Texture? Find(in Key key)
    {
        if (!All.TryGetValue(key, out var kept)) return null;
        kept.Drawn = _drawing;
        return kept.Texture;
    }

    private static Texture Keep(in Key key, Texture texture)
    {
        _bytes += Bytes(texture);
        // This drawing hasn't come to all of them yet.
        if (_bytes > MostBytes) Drop(static kept => kept.Drawn < _drawing - 1);
        All[key] = new Kept(texture) { Drawn = _drawing };
        return texture;
    }

    private static void Drop(Predicate<Kept> which)
    {
        foreach (var (key, kept) in All)
        {
            if (!which(kept)) continue;
            _bytes -= Bytes(kept.Texture);
            kept.Texture.Dispose();
            All.Remove(key);
        }
    }

    private static int Bytes(Texture texture) => texture.Width * texture.Height * 4;

    /// <summary>Texture 0 is a box.</summary>
    private readonly record struct Key(int Texture, Rect Part, int Width, int Height, int Radius, int Blur, Color32 Color, InPixels Pixels = default);

    private readonly record struct InPixels(float Scale, float Radius, ShadowLayer First, ShadowLayer Second);

    private sealed class Kept(Texture texture)
    {
        public Texture Texture => texture;

        public int Drawn { get; set; }
    }
}
