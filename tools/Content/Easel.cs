/*
 * Drawing surface in memory: a bitmap and the canvas that paints on it, both owned by the easel
 * and freed with it. Callers draw through the helpers or straight on Canvas, then take Png. The
 * static helpers make paths and paints for any canvas, and whoever asks for one disposes it.
 */
namespace QuietPieces.Content;

/// <summary>What every drawing is made of: rounded shapes, icons, puzzle pieces and words.</summary>
internal sealed class Easel : IDisposable
{
    public static readonly SKColor Paper = SKColor.Parse("#F5F0E6"), Card = SKColor.Parse("#FFFDF8"), Ink = SKColor.Parse("#2D2A32"), Line = SKColor.Parse("#E6DECF"),
        Teal = SKColor.Parse("#2A7F78"), TealDeep = SKColor.Parse("#1F625D"), Coral = SKColor.Parse("#E9694A"), CoralDeep = SKColor.Parse("#BE4C30"),
        Gold = SKColor.Parse("#F3B23E"), GoldDeep = SKColor.Parse("#C98312"), White = SKColors.White;

    /// <summary>
    /// Loaded at the first word drawn, from the source root set by then, and shared by all easels,
    /// so Dispose leaves it alone.
    /// </summary>
    private static readonly Lazy<SKTypeface> Heavy = new(() => SKTypeface.FromFile(Sources.At("fonts", "nunito-900.ttf"))!);
    private readonly SKBitmap _pixels;

    public Easel(int width, int height)
    {
        _pixels = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        _pixels.Erase(SKColors.Transparent);
        Canvas = new SKCanvas(_pixels);
    }

    public SKCanvas Canvas { get; }

    public int Width => _pixels.Width;

    public int Height => _pixels.Height;

    /// <summary>
    /// The easel's own bitmap, not a copy: it is gone after Dispose.
    /// </summary>
    public SKBitmap Pixels => _pixels;

    public static SKPath Icon(string name)
    {
        string file = Sources.At("icons", name + ".svg"), svg = File.ReadAllText(file);
        // Adding 4 skips the four characters searched for, and turns "not found" (-1) into 3,
        // which the next line catches. The leading space keeps id=" from matching.
        int from = svg.IndexOf(" d=\"", StringComparison.Ordinal) + 4;
        if (from < 4) throw new FaultException(file, 1, "QP25", "an icon is one path, and this one has none");
        return SKPath.ParseSvgPathData(svg[from..svg.IndexOf('"', from)])!;
    }

    /// <summary>
    /// A blur of 0 means a sharp edge, without any mask filter.
    /// </summary>
    public static SKPaint Fill(SKColor color, float blur = 0) =>
        new() { Color = color, IsAntialias = true, MaskFilter = blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) : null };

    public static SKPaint Stroke(SKColor color, float width) =>
        new() { Color = color, IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width, StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round };

    /// <summary>An icon of the grid of 256, in this square.</summary>
    public void DrawIcon(string name, float x, float y, float size, SKColor color)
    {
        using var path = Icon(name);
        using var paint = Fill(color);
        Canvas.Save();
        // Move first, then scale, so that x and y stay in canvas units. With size 64 the scale is
        // 0.25.
        Canvas.Translate(x, y);
        Canvas.Scale(size / 256);
        Canvas.DrawPath(path, paint);
        Canvas.Restore();
    }

    public void Round(float x, float y, float width, float height, float radius, SKColor color, float blur = 0)
    {
        using var paint = Fill(color, blur);
        Canvas.DrawRoundRect(x, y, width, height, radius, radius, paint);
    }

    /// <summary>Centred on x; y is the baseline.</summary>
    public void Word(string text, float x, float y, float size, SKColor color, float blur = 0)
    {
        using var font = new SKFont(Heavy.Value, size) { Subpixel = true, Hinting = SKFontHinting.None };
        using var paint = Fill(color, blur);
        Canvas.DrawText(text, x, y, SKTextAlign.Center, font, paint);
    }

    public byte[] Png()
    {
        Canvas.Flush();
        using var data = _pixels.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    public void Dispose()
    {
        // The canvas goes first, because it draws into the bitmap.
        Canvas.Dispose();
        _pixels.Dispose();
    }
}
