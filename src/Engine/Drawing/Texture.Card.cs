using System.Diagnostics;
using SkiaSharp;

namespace QuietPieces.Engine;

public sealed partial class Texture
{
    /// <summary>Larger ones are handed to the card a few a frame; nobody sees a small one come late.</summary>
    private const int SmallPixels = 256 * 256;
    private const double HandOverMs = 2;
    private static double _handedOverMs;
    private static long _frame;
    private bool _onCard;

    internal SKImage Image
    {
        get
        {
            ObjectDisposedException.ThrowIf(IsDestroyed, this);
            if (_image is not null) return _image;
            _onCard = false;
            return _image = SKImage.FromBitmap(_pixels);
        }
    }

    /// <summary>Null while it waits for its turn on the way to the card; then another frame is asked for.</summary>
    internal SKImage? ForDrawing()
    {
        if (IsDestroyed) return null;
        if (_onCard || Renderer.Card is not { } card) return Image;
        if (_frame != Clock.Frame) (_frame, _handedOverMs) = (Clock.Frame, 0);
        if (_handedOverMs > HandOverMs && Width * Height > SmallPixels)
        {
            Renderer.AskAgain();
            return null;
        }

        long began = Stopwatch.GetTimestamp();
        var there = Image.ToTextureImage(card, mipmapped: true, budgeted: false);
        _handedOverMs += Stopwatch.GetElapsedTime(began).TotalMilliseconds;
        if (there is null) return _image;
        if (!ReferenceEquals(there, _image)) Forget();
        _image = there;
        _onCard = true;
        _pixels?.Dispose();
        _pixels = null;
        return _image;
    }

    /// <summary>For repeating it in both directions.</summary>
    internal SKShader? Tiles() => ForDrawing() is { } image ? _tiles ??= image.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, Brush.Smooth) : null;

    /// <summary>For meshes.</summary>
    internal SKShader? Plain() => ForDrawing() is { } image ? _plain ??= image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Brush.Smooth) : null;

    /// <summary>A copy of the pixels in memory. The caller disposes it.</summary>
    internal SKBitmap CopyPixels()
    {
        var copy = new SKBitmap(new SKImageInfo(Width, Height, Kind, SKAlphaType.Premul));
        Image.ReadPixels(copy.Info, copy.GetPixels(), copy.RowBytes, 0, 0);
        return copy;
    }
}
