using SkiaSharp;

namespace QuietPieces.Engine;

/// <summary>Why a file is no photo for us.</summary>
public enum PhotoFault
{
    None,

    /// <summary>In use, locked, or gone meanwhile.</summary>
    Closed,
    NoPicture,

    /// <summary>A picture, of a kind that can't be read here.</summary>
    OtherKind,
    TooLarge,
    TooSmall,
}

/// <summary>
/// A photo as phones and cameras make them: huge, lying on its side, in colours of its own, perhaps half copied.
/// It is opened by its first bytes, and then read upright, in the screen's colours and no larger than a puzzle needs.
/// </summary>
public sealed class PhotoFile : IDisposable
{
    /// <summary>Of the long side.</summary>
    public const int LargestSide = 2048;

    /// <summary>Of what is very wide, the short side keeps this much instead, or its square would be a blur.</summary>
    private const int WidePhotoSide = 1024;
    private const int LargestTexture = 8192;
    private const int SmallestSide = 200;
    private const long MostBytes = 256 << 20;

    /// <summary>
    /// So many empty bytes stand behind a file. Some cameras and programs leave out its last ones, and the decoder would leave out rows. A PNG file
    /// needs none: each part of it says how long it is.
    /// </summary>
    private const int Spare = 16;

    /// <summary>A disk that sleeps needs ten seconds.</summary>
    private const int PatienceMs = 15_000;

    /// <summary>One at a time: each may need hundreds of megabytes.</summary>
    private static readonly Lock Reading = new();
    private readonly SKData _bytes;
    private readonly SKCodec _codec;

    private PhotoFile(SKData bytes, SKCodec codec)
    {
        (_bytes, _codec) = (bytes, codec);
        bool lies = codec.EncodedOrigin.SwapsSides();
        (Width, Height) = Fit(lies ? codec.Info.Height : codec.Info.Width, lies ? codec.Info.Width : codec.Info.Height);
    }

    /// <summary>Upright, as it will be read.</summary>
    public int Width { get; }

    public int Height { get; }

    /// <summary>
    /// Copies the file and looks at its head; nothing is decoded yet. The photo is null where there is a fault. A drive that doesn't answer is
    /// as good as a closed file.
    /// </summary>
    public static async Task<(PhotoFile? Photo, PhotoFault Fault)> OpenAsync(string path)
    {
        var opening = Background.RunOutside(() => TryOpen(path));
        if (await Task.WhenAny(opening, Clock.Delay(PatienceMs)) == opening) return await opening;
        Log.Warning("A photo can't be opened: its drive doesn't answer");
        // The player was told, so what still comes goes.
        opening.ContinueWith(static late => late.Result.Photo?.Dispose(), TaskScheduler.Default).Forget();
        return (null, PhotoFault.Closed);
    }

    /// <summary>The same for a photo that was just taken.</summary>
    public static Task<(PhotoFile? Photo, PhotoFault Fault)> OpenAsync(byte[] file) =>
        Background.Run(() => Open(SKData.CreateCopy(file), PhotoKinds.Of(file.AsSpan(0, Math.Min(file.Length, PhotoKinds.HeadLength)))));

    /// <summary>
    /// Once; the file is let go of then. Null where nothing of it can be read. What was cut off is shown as far as it goes, and is not whole.
    /// </summary>
    public Task<(Texture? Photo, bool IsWhole)> ReadAsync() => Background.Run(() =>
    {
        lock (Reading)
        {
            using (this) return Read();
        }
    });

    /// <summary>For one that is never read.</summary>
    public void Dispose()
    {
        _codec.Dispose();
        _bytes.Dispose();
    }

    /// <summary>How large a photo of this size is read.</summary>
    internal static (int Width, int Height) Fit(int width, int height)
    {
        float longSide = Math.Max(width, height), shortSide = Math.Min(width, height);
        float scale = longSide <= 2 * shortSide ? LargestSide / longSide : MathF.Min(WidePhotoSide / shortSide, LargestTexture / longSide);
        if (scale >= 1) return (width, height);
        return (Math.Max(1, (int)MathF.Round(width * scale)), Math.Max(1, (int)MathF.Round(height * scale)));
    }

    private static (PhotoFile? Photo, PhotoFault Fault) TryOpen(string path)
    {
        try
        {
            return Open(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            Log.Warning($"A photo can't be opened: {e.Message}");
            return (null, PhotoFault.Closed);
        }
    }

    private static unsafe (PhotoFile? Photo, PhotoFault Fault) Open(string path)
    {
        if (Directory.Exists(path)) return (null, PhotoFault.NoPicture);
        var info = new FileInfo(path);
        if (!info.Exists) return (null, PhotoFault.Closed);
        // Pipes and devices are as long as empty files, and would never end.
        if (info.Length == 0) return (null, PhotoFault.NoPicture);
        using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        Span<byte> head = stackalloc byte[PhotoKinds.HeadLength];
        var kind = PhotoKinds.Of(head[..file.ReadAtLeast(head, head.Length, throwOnEndOfStream: false)]);
        if (kind == FileKind.Unknown) return (null, PhotoFault.NoPicture);
        if (kind == FileKind.Foreign) return (null, PhotoFault.OtherKind);
        if (file.Length > MostBytes) return (null, PhotoFault.TooLarge);

        // A copy: the drive may go away while we read.
        int spare = kind == FileKind.Png ? 0 : Spare;
        var bytes = SKData.Create(file.Length + spare);
        var copy = new Span<byte>((void*)bytes.Data, (int)bytes.Size);
        file.Position = 0;
        file.ReadExactly(copy[..^spare]);
        copy[^spare..].Clear();

        // Where copying stopped, a file may go on with nothing but zeros.
        int end = kind == FileKind.Jpeg ? copy.TrimEnd((byte)0).Length + spare : copy.Length;
        if (end >= copy.Length) return Open(bytes, kind);
        using (bytes) return Open(bytes.Subset(0, (ulong)end), kind);
    }

    private static (PhotoFile? Photo, PhotoFault Fault) Open(SKData bytes, FileKind kind)
    {
        var codec = SKCodec.Create(bytes);
        var fault = codec is null ? PhotoFault.NoPicture : Judge(codec.Info, PhotoKinds.MostPixels(kind, bytes.AsSpan()));
        if (fault == PhotoFault.None) return (new PhotoFile(bytes, codec!), fault);
        codec?.Dispose();
        bytes.Dispose();
        return (null, fault);
    }

    /// <summary>By its head alone: a small file may promise gigabytes.</summary>
    private static PhotoFault Judge(SKImageInfo info, int mostPixels)
    {
        if ((long)info.Width * info.Height > mostPixels) return PhotoFault.TooLarge;
        var (width, height) = Fit(info.Width, info.Height);
        return Math.Min(width, height) < SmallestSide ? PhotoFault.TooSmall : PhotoFault.None;
    }

    /// <summary>The smallest size that the file offers and that isn't below the wanted one.</summary>
    private SKSizeI Offered(int width, int height)
    {
        for (int eighths = 1; eighths < 8; eighths++)
        {
            var size = _codec.GetScaledDimensions(eighths / 8f);
            if (size.Width >= width && size.Height >= height) return size;
        }

        return new SKSizeI(_codec.Info.Width, _codec.Info.Height);
    }

    private (Texture? Photo, bool IsWhole) Read()
    {
        var origin = _codec.EncodedOrigin;
        var (width, height) = origin.SwapsSides() ? (Height, Width) : (Width, Height);
        var size = Offered(width, height);
        using var srgb = SKColorSpace.CreateSrgb();
        bool opaque = _codec.Info.IsOpaque;
        var stored = new SKBitmap();
        var alpha = opaque ? SKAlphaType.Opaque : SKAlphaType.Premul;
        if (!stored.TryAllocPixels(new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, alpha, srgb)))
        {
            Log.Warning($"There is no memory for a photo of {size.Width} × {size.Height} pixels");
            return default;
        }

        var result = _codec.GetPixels(stored.Info, stored.GetPixels());
        bool cutOff = result is SKCodecResult.IncompleteInput or SKCodecResult.ErrorInInput;
        if (result != SKCodecResult.Success && (!cutOff || IsPlain(stored)))
        {
            Log.Warning($"A photo can't be read: {result}");
            stored.Dispose();
            return default;
        }

        bool isWhole = result switch
        {
            SKCodecResult.Success => _codec.EncodedFormat != SKEncodedImageFormat.Jpeg || !PhotoKinds.LacksPasses(_bytes.AsSpan()),
            // Only the check at the end of the file is wrong where the last row is there.
            SKCodecResult.ErrorInInput => stored.GetPixelSpan()[^stored.RowBytes..].ContainsAnyExcept((byte)0),
            _ => false,
        };
        if (isWhole && opaque && size.Width == width && size.Height == height && origin is SKEncodedOrigin.TopLeft or 0) return (Texture.Of(stored), isWhole);
        using (stored) return (Texture.Of(Drawn(stored, origin, width, height)), isWhole);
    }

    /// <summary>A single colour: of a file that was hardly begun, nothing is there to put together.</summary>
    private static bool IsPlain(SKBitmap picture)
    {
        var pixels = System.Runtime.InteropServices.MemoryMarshal.Cast<byte, uint>(picture.GetPixelSpan());
        return !pixels.ContainsAnyExcept(pixels[0]);
    }

    /// <summary>Turned and reduced in one go, on white: pieces of a puzzle have no holes, also where a part of the photo is missing.</summary>
    private SKBitmap Drawn(SKBitmap stored, SKEncodedOrigin origin, int width, int height)
    {
        var upright = new SKBitmap(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        using var canvas = new SKCanvas(upright);
        canvas.Clear(SKColors.White);
        canvas.SetMatrix(origin.Matrix(Width, Height));
        using var pixels = stored.PeekPixels();
        using var clear = pixels.WithAlphaType(SKAlphaType.Premul);
        using var image = SKImage.FromPixels(clear);
        // The halved copies that a strong reduction needs would blur a slight one.
        var sampling = stored.Width < width * 2 ? new SKSamplingOptions(SKCubicResampler.Mitchell) : Brush.Smooth;
        canvas.DrawImage(image, new SKRect(0, 0, width, height), sampling);
        return upright;
    }
}
