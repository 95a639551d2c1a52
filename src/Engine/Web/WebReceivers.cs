namespace QuietPieces.Engine;

/// <summary>Where the bytes go. The ready ones work off the main thread; your own runs on it, a few milliseconds a frame.</summary>
public abstract class WebReceiver
{
    private const int Megabyte = 1 << 20;

    public virtual float Progress => 0;

    internal virtual bool OffMain => false;

    /// <summary>A longer answer isn't what the game asked for, and ends as a data error.</summary>
    internal long MostBytes { get; private init; } = long.MaxValue;

    public static WebReceiver ToMemory(long mostBytes = 4 * Megabyte) => new MemoryReceiver { MostBytes = mostBytes };

    public static WebReceiver ToFile(string path, bool deleteOnAbort, long mostBytes = 16 * Megabyte) =>
        new FileReceiver(path, deleteOnAbort) { MostBytes = mostBytes };

    /// <summary>Goes on behind what the file holds already, if the answer does; else it begins anew. What came stays when the connection breaks.</summary>
    public static WebReceiver ToEndOfFile(string path, long mostBytes = 64 * Megabyte) => new AppendingReceiver(path) { MostBytes = mostBytes };

    /// <summary>For pictures of lists and cards.</summary>
    public static WebReceiver ToTexture() => new TextureReceiver { MostBytes = 16 * Megabyte };

    /// <summary>Before everything else, on the worker.</summary>
    internal virtual void OnAnswer(int status, IReadOnlyDictionary<string, string> headers) { }

    /// <summary>Before the first data; negative where the server doesn't say.</summary>
    public virtual void OnLength(long bytes) { }

    /// <summary>False ends the request with a data error.</summary>
    public abstract bool OnData(ReadOnlySpan<byte> data);

    public virtual void OnComplete() { }

    /// <summary>The request ended without its last byte.</summary>
    internal virtual void OnAbort() { }
}

internal class MemoryReceiver : WebReceiver
{
    private readonly MemoryStream _data = new();

    public byte[] Bytes { get; private set; } = [];

    internal override bool OffMain => true;

    public override void OnLength(long bytes)
    {
        if (bytes > 0 && bytes <= MostBytes) _data.Capacity = (int)bytes;
    }

    public override bool OnData(ReadOnlySpan<byte> data)
    {
        _data.Write(data);
        return true;
    }

    public override void OnComplete() => Bytes = _data.Length == _data.Capacity ? _data.GetBuffer() : _data.ToArray();
}

internal sealed class TextureReceiver : MemoryReceiver
{
    private const int LargestSide = 8192, MostPixels = 2048 * 2048;

    public Texture? Texture { get; private set; }

    public override void OnComplete()
    {
        base.OnComplete();
        Texture = Texture.Decode(Bytes, LargestSide, MostPixels);
        if (Texture is null) throw new InvalidDataException("The answer is no picture");
    }
}

internal sealed class FileReceiver(string path, bool deleteOnAbort) : WebReceiver
{
    private FileStream? _file;

    internal override bool OffMain => true;

    public override void OnLength(long bytes) => Open();

    public override bool OnData(ReadOnlySpan<byte> data)
    {
        Open().Write(data);
        return true;
    }

    public override void OnComplete()
    {
        Open().Dispose();
        _file = null;
    }

    internal override void OnAbort()
    {
        _file?.Dispose();
        _file = null;
        if (deleteOnAbort && File.Exists(path)) PatientFiles.Delete(path);
    }

    private FileStream Open()
    {
        if (_file is not null) return _file;
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        return _file = new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.Read);
    }
}

internal sealed class AppendingReceiver(string path) : WebReceiver
{
    private FileStream? _file;
    private long _before = File.Exists(path) ? new FileInfo(path).Length : 0;
    private long _size;
    private long _total;
    private bool _wanted;

    /// <summary>Counts what was there before.</summary>
    public override float Progress => Volatile.Read(ref _total) is > 0 and var total ? MathF.Min(1, (float)Volatile.Read(ref _size) / total) : 0;

    internal override bool OffMain => true;

    internal override void OnAnswer(int status, IReadOnlyDictionary<string, string> headers)
    {
        _wanted = status is >= 200 and < 300;
        if (!_wanted) return;
        // A server that doesn't know ranges sends all of it again.
        bool goesOn = status == 206 && headers.TryGetValue("Content-Range", out string? range) && range.StartsWith($"bytes {_before}-", StringComparison.OrdinalIgnoreCase);
        if (status == 206 && !goesOn && _before > 0) throw new InvalidDataException("The answer begins at another place");
        if (!goesOn) _before = 0;
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        _file = new FileStream(path, goesOn ? FileMode.Append : FileMode.Create, FileAccess.Write, FileShare.Read);
        _size = _before;
    }

    public override void OnLength(long bytes) => Volatile.Write(ref _total, bytes > 0 ? _before + bytes : 0);

    public override bool OnData(ReadOnlySpan<byte> data)
    {
        if (!_wanted) return true;
        _file!.Write(data);
        Volatile.Write(ref _size, _size + data.Length);
        return true;
    }

    public override void OnComplete() => Close();

    internal override void OnAbort() => Close();

    private void Close()
    {
        _file?.Dispose();
        _file = null;
    }
}
