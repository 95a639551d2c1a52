namespace QuietPieces.Engine;

/// <summary>Pixels. Who makes one owns it; once on the graphics card they leave memory.</summary>
public sealed class Texture : EngineObject, IDisposable
{
    public Texture(int width, int height) => (Width, Height) = (width, height);

    public int Width { get; }

    public int Height { get; }

    /// <summary>PNG, JPEG or WebP; null if it is none or too large.</summary>
    public static Texture? Decode(byte[] file) => throw new NotImplementedException();

    public static Task<Texture?> DecodeAsync(byte[] file, int maxSide = 8192) => throw new NotImplementedException();

    /// <summary>Straight alpha; row 0 is the bottom row.</summary>
    public Color32[] GetPixels() => GetPixels(new RectInt(0, 0, Width, Height));

    public Color32[] GetPixels(RectInt r) => throw new NotImplementedException();

    public void SetPixels(RectInt r, Color32[] pixels) => throw new NotImplementedException();

    public Texture Resized(int width, int height) => throw new NotImplementedException();

    public byte[] ToPng() => throw new NotImplementedException();

    public byte[] ToJpeg(int quality) => throw new NotImplementedException();

    public void Dispose() => IsDestroyed = true;
}
