namespace QuietPieces.Content;

/// <summary>The puzzle of a broken thing: its picture, and a pencil drawing of it to lay the pieces on.</summary>
internal static class StoryPuzzle
{
    public const int Side = 1280;

    /// <summary>A drawing needs no more: it isn't looked at from near.</summary>
    private const int SketchSide = 800;
    private const int Quality = 86, SketchQuality = 72;
    private const float Lines = 0.46f, Shades = 0.16f;
    private static readonly SKColor Paper = SKColor.Parse("#EEE7DA"), Pencil = SKColor.Parse("#5A5248");

    public static byte[][] Make(string file, string id)
    {
        using var picture = SKBitmap.Decode(file);
        if (picture is not { Width: Side, Height: Side }) throw new FaultException(file, 1, "QP12", $"a thing's picture has {Side} × {Side} pixels");
        using var small = PictureFiles.Scaled(picture, new SKRect(0, 0, Side, Side), SketchSide);
        using var sketch = Sketch(small);
        return [PictureFiles.Scrambled(id, PictureFiles.Zip(("original.webp", Webp(picture, Quality)), ("sketch.webp", Webp(sketch, SketchQuality)))), PictureFiles.Colours(picture)];
    }

    private static byte[] Webp(SKBitmap pixels, int quality)
    {
        using var data = pixels.Encode(SKEncodedImageFormat.Webp, quality);
        return data.ToArray();
    }

    /// <summary>A line wherever a spot is darker than what lies around it, and a breath of shade.</summary>
    private static SKBitmap Sketch(SKBitmap picture)
    {
        float[] near = Lightness(picture, 0.7f), shade = Lightness(picture, 2), around = Lightness(picture, 4);
        var pixels = new SKColor[near.Length];
        for (int i = 0; i < pixels.Length; i++)
        {
            float line = 1 - Math.Clamp((near[i] + 0.02f) / (around[i] + 0.02f), 0, 1);
            pixels[i] = Mixed(Lines * line + Shades * (1 - shade[i]));
        }

        return new SKBitmap(picture.Info) { Pixels = pixels };
    }

    private static float[] Lightness(SKBitmap picture, float blur)
    {
        using var soft = new SKBitmap(picture.Info);
        using var canvas = new SKCanvas(soft);
        using var paint = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(blur, blur, SKShaderTileMode.Clamp) };
        canvas.DrawBitmap(picture, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest), paint);
        return [.. soft.Pixels.Select(static p => (0.299f * p.Red + 0.587f * p.Green + 0.114f * p.Blue) / 255)];
    }

    private static SKColor Mixed(float pencil)
    {
        byte Of(byte paper, byte line) => (byte)MathF.Round(paper + (line - paper) * pencil);
        return new SKColor(Of(Paper.Red, Pencil.Red), Of(Paper.Green, Pencil.Green), Of(Paper.Blue, Pencil.Blue));
    }
}
