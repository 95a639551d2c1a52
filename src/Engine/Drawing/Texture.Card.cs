using System.Diagnostics;
using SkiaSharp;

namespace QuietPieces.Engine;

public sealed partial class Texture
{
    /// <summary>Larger ones are handed to the card a few a frame; a small one isn't seen to come late.</summary>
    private const int SmallPixels = 256 * 256;

    /// <summary>From here on the card makes the smaller copies of a picture itself: the processor takes a few frames for them.</summary>
    private const int ManyPixels = 512 * 512;
    private const double HandOverMs = 2;
    private static double _handedOverMs;
    private static long _frame;

    /// <summary>It is where it is drawn from: on the card, or in memory in the window's order of colours.</summary>
    private bool _isReady;

    /// <summary>The longest side that the window's card can draw; 0 where none draws.</summary>
    public static int LongestSide => Renderer.Card?.MaxTextureSize ?? 0;

    /// <summary>What was only worked with, or fetched ahead, never showed.</summary>
    public bool WasDrawn { get; private set; }

    internal SKImage Image
    {
        get
        {
            ObjectDisposedException.ThrowIf(IsDestroyed, this);
            if (_drawable.Image is { } image) return image;
            _isReady = false;
            return _drawable.Image = SKImage.FromBitmap(_pixels);
        }
    }

    /// <summary>To the graphics card now, while a late frame does no harm, and not when it is first drawn.</summary>
    public void HandOver() => ForDrawing();

    /// <summary>Null while it waits for its turn on the way to the card; then another frame is asked for.</summary>
    internal SKImage? ForDrawing()
    {
        if (IsDestroyed) return null;
        WasDrawn = true;
        if (_isReady || (Renderer.Card is null && !Renderer.InMemory)) return Image;
        if (_frame != Clock.Frame) (_frame, _handedOverMs) = (Clock.Frame, 0);
        if (_handedOverMs > HandOverMs && Width * Height > SmallPixels && !Offscreen.Drawing)
        {
            Renderer.AskAgain();
            return null;
        }

        long began = Stopwatch.GetTimestamp();
        var there = Renderer.Card is { } card ? ToCard(Image, card) : InOrder(Image);
        _handedOverMs += Stopwatch.GetElapsedTime(began).TotalMilliseconds;
        if (there is null) return Image;
        if (!ReferenceEquals(there, _drawable.Image)) _drawable.Dispose();
        _drawable.Image = there;
        _drawable.Keep();
        _isReady = true;
        _pixels?.Dispose();
        _pixels = null;
        return there;
    }

    private static SKImage? InOrder(SKImage image)
    {
        if (image.ColorType == Renderer.Kind) return image;
        var pixels = new SKBitmap(new SKImageInfo(image.Width, image.Height, Renderer.Kind, image.AlphaType));
        // The pieces of a large puzzle would take a tenth of a second, so all cores share them.
        int parts = image.Width * image.Height > SmallPixels ? Environment.ProcessorCount : 1, rows = (image.Height + parts - 1) / parts;
        nint to = pixels.GetPixels();
        if (parts == 1) image.ReadPixels(pixels.Info, to, pixels.RowBytes, 0, 0);
        else Parallel.For(0, parts, part =>
        {
            int top = part * rows, height = Math.Min(rows, image.Height - top);
            if (height > 0) image.ReadPixels(pixels.Info.WithSize(image.Width, height), to + top * pixels.RowBytes, pixels.RowBytes, 0, top);
        });
        pixels.SetImmutable();
        using (pixels) return SKImage.FromBitmap(pixels);
    }

    private static SKImage? ToCard(SKImage image, GRContext card)
    {
        if (image.IsTextureBacked || image.Width * image.Height < ManyPixels) return image.ToTextureImage(card, mipmapped: true, budgeted: false);
        using var plain = image.ToTextureImage(card, mipmapped: false, budgeted: false);
        using var surface = SKSurface.Create(card, budgeted: false, image.Info, 0, GRSurfaceOrigin.TopLeft, null, shouldCreateWithMips: true);
        if (plain is null || surface is null) return image.ToTextureImage(card, mipmapped: true, budgeted: false);
        using var paint = new SKPaint { BlendMode = SKBlendMode.Src };
        surface.Canvas.DrawImage(plain, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest), paint);
        return surface.Snapshot();
    }

    /// <summary>For repeating it in both directions.</summary>
    internal SKShader? Tiles() => ForDrawing() is { } image ? _drawable.Tiles ??= image.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, Brush.Smooth) : null;

    /// <summary>For meshes.</summary>
    internal SKShader? Plain() => ForDrawing() is { } image ? _drawable.Plain ??= image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Brush.Smooth) : null;

    /// <summary>A copy of the pixels in memory. The caller disposes it.</summary>
    internal unsafe SKBitmap CopyPixels()
    {
        var copy = new SKBitmap(new SKImageInfo(Width, Height, Kind, SKAlphaType.Premul));
        using var own = Image.PeekPixels();
        if (own is null || own.ColorType != Kind)
        {
            Image.ReadPixels(copy.Info, copy.GetPixels(), copy.RowBytes, 0, 0);
            return copy;
        }

        // The first touch of new memory is what costs, so all cores share it.
        Parallel.For(0, Height, y => Buffer.MemoryCopy((byte*)own.GetPixels() + (long)y * own.RowBytes, (byte*)copy.GetPixels() + (long)y * copy.RowBytes, copy.RowBytes, Width * 4L));
        return copy;
    }
}
