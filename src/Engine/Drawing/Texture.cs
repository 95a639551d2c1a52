using SkiaSharp;

namespace QuietPieces.Engine;

/// <summary>Pixels. Who makes one owns it; once on the graphics card they leave memory.</summary>
public sealed partial class Texture : EngineObject, IDisposable
{
    private const int LargestSide = 8192;

    /// <summary>As many as the largest sheet that ships.</summary>
    private const int MostPixels = 4096 * 4096;
    private static readonly SKColorType Kind = SKColorType.Rgba8888;

    private readonly Drawable _drawable = new();
    private SKBitmap? _pixels;

    /// <summary>The last answer of <see cref="IsClear"/>: all frames of a kind ask the same.</summary>
    private (RectInt Part, bool IsClear) _looked;

    public Texture(int width, int height)
    {
        (Width, Height) = (width, height);
        _pixels = new SKBitmap(new SKImageInfo(width, height, Kind, SKAlphaType.Premul));
        _pixels.Erase(SKColors.Transparent);
    }

    internal Texture(SKImage image)
    {
        (Width, Height) = (image.Width, image.Height);
        _drawable.Image = image;
        if (image.IsTextureBacked) _drawable.Keep();
    }

    public int Width { get; }

    public int Height { get; }

    /// <summary>Nothing below it shows.</summary>
    public bool IsOpaque => !IsDestroyed && Image.AlphaType == SKAlphaType.Opaque;

    /// <summary>It is opaque, and doesn't wait for its turn to be drawn.</summary>
    public bool Covers => _isReady && IsOpaque;

    /// <summary>PNG, JPEG or WebP; null if it is none, is cut off, or too large. Any thread.</summary>
    public static Texture? Decode(byte[] file) => Decode(file, LargestSide);

    public static Task<Texture?> DecodeAsync(byte[] file, int maxSide = LargestSide) => Background.Run(() => Decode(file, maxSide));

    /// <summary>Straight alpha; row 0 is the bottom row.</summary>
    public Color32[] GetPixels() => GetPixels(new RectInt(0, 0, Width, Height));

    public unsafe Color32[] GetPixels(RectInt r)
    {
        var pixels = new Color32[r.Width * r.Height];
        var info = new SKImageInfo(r.Width, r.Height, Kind, SKAlphaType.Unpremul);
        fixed (Color32* to = pixels)
        {
            if (Image.ReadPixels(info, (nint)to, r.Width * 4, r.X, Height - r.Top)) Flip(pixels, r.Width, r.Height);
        }

        return pixels;
    }

    public unsafe void SetPixels(RectInt r, Color32[] pixels)
    {
        if (r.X < 0 || r.Y < 0 || r.Width < 0 || r.Height < 0 || r.Right > Width || r.Top > Height) throw new ArgumentOutOfRangeException(nameof(r), $"{r} doesn't lie in {Width} × {Height} pixels");
        if (pixels.Length < r.Width * r.Height) throw new ArgumentException($"{pixels.Length} pixels don't fill {r.Width} × {r.Height}", nameof(pixels));
        if (r.Width == 0 || r.Height == 0) return;
        var target = Writable();
        var rows = (Color32[])pixels.Clone();
        Flip(rows, r.Width, r.Height);
        fixed (Color32* from = rows)
        {
            using var source = new SKPixmap(new SKImageInfo(r.Width, r.Height, Kind, SKAlphaType.Unpremul), (nint)from, r.Width * 4);
            nint to = target.GetPixels() + (Height - r.Top) * target.RowBytes + r.X * 4;
            source.ReadPixels(new SKImageInfo(r.Width, r.Height, Kind, SKAlphaType.Premul), to, target.RowBytes);
        }

        Changes.Pending = true;
    }

    public Texture Resized(int width, int height)
    {
        var to = new SKBitmap(new SKImageInfo(width, height, Kind, SKAlphaType.Premul));
        using var canvas = new SKCanvas(to);
        using var from = CopyPixels();
        from.SetImmutable();
        using var raster = SKImage.FromBitmap(from);
        using var paint = new SKPaint { BlendMode = SKBlendMode.Src };
        canvas.DrawImage(raster, new SKRect(0, 0, width, height), Brush.Smooth, paint);
        return Of(to);
    }

    public byte[] ToPng() => Encode(SKEncodedImageFormat.Png, 100);

    /// <summary>For photos, while a player waits: an eighth of the time, and a file that is hardly larger.</summary>
    public byte[] ToQuickPng()
    {
        using var copy = CopyPixels();
        using var pixels = copy.PeekPixels();
        using var data = pixels!.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Up, 2))!;
        return data.ToArray();
    }

    public byte[] ToJpeg(int quality) => Encode(SKEncodedImageFormat.Jpeg, quality);

    /// <summary>Nothing is in this part. A card isn't asked for its pixels: it draws nothing as quickly as it would answer.</summary>
    internal bool IsClear(RectInt part)
    {
        if (Renderer.Card is not null || IsOpaque || part is not { Width: > 0, Height: > 0 }) return false;
        if (_looked.Part != part) _looked = (part, Array.TrueForAll(GetPixels(part), static pixel => pixel.A == 0));
        return _looked.IsClear;
    }

    public void Dispose()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        GC.SuppressFinalize(this);
        _drawable.Dispose();
        _pixels?.Dispose();
        _pixels = null;
        if (WasDrawn) Changes.Pending = true;
    }

    internal static Texture? Decode(byte[] file, int maxSide, int mostPixels = MostPixels)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec is null)
        {
            Log.Warning("A picture can't be read: it is no PNG, JPEG or WebP file");
            return null;
        }

        // The size counts before anything is decoded: a header may promise gigabytes.
        if (codec.Info.Width > maxSide || codec.Info.Height > maxSide || (long)codec.Info.Width * codec.Info.Height > mostPixels)
        {
            Log.Warning($"A picture of {codec.Info.Width} × {codec.Info.Height} pixels is refused");
            return null;
        }

        var pixels = new SKBitmap(new SKImageInfo(codec.Info.Width, codec.Info.Height, Renderer.Kind, codec.Info.IsOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul));
        var result = codec.GetPixels(pixels.Info, pixels.GetPixels());
        if (result == SKCodecResult.Success) return Of(pixels);
        Log.Warning($"A picture can't be read: {result}");
        pixels.Dispose();
        return null;
    }

    internal static Texture Of(SKBitmap pixels)
    {
        // Without this the image would copy them. It holds them from now on; the bitmap around them would keep them until a collection.
        pixels.SetImmutable();
        using (pixels) return new Texture(SKImage.FromBitmap(pixels));
    }

    private static void Flip(Color32[] pixels, int width, int height)
    {
        for (int y = 0; y < height / 2; y++)
        {
            Span<Color32> a = pixels.AsSpan(y * width, width), b = pixels.AsSpan((height - 1 - y) * width, width);
            for (int x = 0; x < width; x++) (a[x], b[x]) = (b[x], a[x]);
        }
    }

    private byte[] Encode(SKEncodedImageFormat format, int quality)
    {
        using var copy = CopyPixels();
        using var data = copy.Encode(format, quality);
        return data.ToArray();
    }

    private SKBitmap Writable()
    {
        _pixels ??= CopyPixels();
        _drawable.Dispose();
        _isReady = false;
        _looked = default;
        return _pixels;
    }
}
