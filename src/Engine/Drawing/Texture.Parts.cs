using SkiaSharp;

namespace QuietPieces.Engine;

// Large pictures of which a window shows only a part, or a smaller copy.
public sealed partial class Texture
{
    private const int Eighths = 8;

    /// <summary>In pixels, from the file's head alone; (0, 0) for what is no picture. Any thread.</summary>
    public static (int Width, int Height) SizeOf(byte[] file)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        return codec is null ? default : (codec.Info.Width, codec.Info.Height);
    }

    /// <summary>
    /// A part of a picture in the size in which it will be seen, so that it is drawn pixel for pixel. The part counts from the lower left corner.
    /// Null if the file can't be read to its end. Any thread.
    /// </summary>
    public static Texture? Decode(byte[] file, Rect part, int width, int height)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec is null || (long)codec.Info.Width * codec.Info.Height > MostPixels) return null;
        // A JPEG is read in eighths of its size: the fewer, the quicker. Others come whole.
        var whole = codec.Info.Size;
        var read = whole;
        for (int eighths = 1; eighths <= Eighths; eighths++)
        {
            read = codec.GetScaledDimensions(eighths / (float)Eighths);
            if (read.Width * part.Width >= whole.Width * (width - 1f) && read.Height * part.Height >= whole.Height * (height - 1f)) break;
        }

        var alpha = codec.Info.IsOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul;
        using var pixels = new SKBitmap(new SKImageInfo(read.Width, read.Height, Renderer.Kind, alpha));
        if (codec.GetPixels(pixels.Info, pixels.GetPixels()) != SKCodecResult.Success) return null;
        pixels.SetImmutable();
        using var all = SKImage.FromBitmap(pixels);
        var shown = new SKBitmap(new SKImageInfo(width, height, Renderer.Kind, alpha));
        using var canvas = new SKCanvas(shown);
        using var paint = new SKPaint { BlendMode = SKBlendMode.Src };
        float across = (float)read.Width / whole.Width, down = (float)read.Height / whole.Height;
        var from = new SKRect(part.X * across, (whole.Height - part.Top) * down, part.Right * across, (whole.Height - part.Y) * down);
        // It stays for as long as the window does, so it may take a moment to be sharp.
        canvas.DrawImage(all, from, new SKRect(0, 0, width, height), new SKSamplingOptions(SKCubicResampler.CatmullRom), paint);
        return Of(shown);
    }
}
