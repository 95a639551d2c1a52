using SkiaSharp;

namespace QuietPieces.Engine;

/// <summary>Pixels in memory, for work off the main thread: premultiplied, the top row first. Several threads may fill different rows.</summary>
public sealed class PixelBuffer : IDisposable
{
    private SKBitmap? _pixels;

    public PixelBuffer(int width, int height)
        : this(new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul))) =>
        // The first touch of new memory is what costs, so all cores share it.
        Parallel.For(0, height, y => Row(y).Clear());

    private PixelBuffer(SKBitmap pixels) => _pixels = pixels;

    public int Width => Pixels.Width;

    public int Height => Pixels.Height;

    private SKBitmap Pixels => _pixels ?? throw new ObjectDisposedException(nameof(PixelBuffer));

    /// <summary>A copy. Main thread, because the texture may be on the graphics card.</summary>
    public static PixelBuffer Of(Texture texture) => new(texture.CopyPixels());

    public unsafe Span<Color32> Row(int y)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)y, (uint)Height);
        return new((byte*)Pixels.GetPixels() + (long)y * Pixels.RowBytes, Width);
    }

    /// <summary>Hands the pixels over; the buffer is empty then.</summary>
    public Texture ToTexture()
    {
        var texture = Texture.Of(Pixels);
        _pixels = null;
        return texture;
    }

    public void Dispose()
    {
        _pixels?.Dispose();
        _pixels = null;
    }
}
