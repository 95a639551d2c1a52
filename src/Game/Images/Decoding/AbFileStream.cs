namespace QuietPieces.Game.Images;

/// <summary>A file in which every byte is combined with a key. Reading and writing are the same step.</summary>
public sealed class AbFileStream(string path, byte key, FileMode mode, FileAccess access) : FileStream(path, mode, access, FileShare.Read)
{
    private readonly byte _key = key;

    public override int Read(byte[] array, int offset, int count) => Read(array.AsSpan(offset, count));

    public override int Read(Span<byte> buffer)
    {
        int read = base.Read(buffer);
        Combine(buffer[..read]);
        return read;
    }

    public override int ReadByte()
    {
        int read = base.ReadByte();
        return read < 0 ? read : read ^ _key;
    }

    public override Task<int> ReadAsync(byte[] buffer, int offset, int count, CancellationToken cancellationToken) =>
        ReadAsync(buffer.AsMemory(offset, count), cancellationToken).AsTask();

    public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default)
    {
        int read = await base.ReadAsync(buffer, cancellationToken);
        Combine(buffer.Span[..read]);
        return read;
    }

    /// <summary>Leaves the scrambled bytes in the caller's array.</summary>
    public override void Write(byte[] array, int offset, int count)
    {
        var part = array.AsSpan(offset, count);
        Combine(part);
        base.Write(part);
    }

    public override void Write(ReadOnlySpan<byte> buffer)
    {
        byte[] copy = buffer.ToArray();
        Combine(copy);
        base.Write(copy.AsSpan());
    }

    public override void WriteByte(byte value) => base.WriteByte((byte)(value ^ _key));

    public override Task WriteAsync(byte[] buffer, int offset, int count, CancellationToken cancellationToken) =>
        WriteAsync(buffer.AsMemory(offset, count), cancellationToken).AsTask();

    public override ValueTask WriteAsync(ReadOnlyMemory<byte> buffer, CancellationToken cancellationToken = default)
    {
        byte[] copy = buffer.ToArray();
        Combine(copy);
        return base.WriteAsync(copy, cancellationToken);
    }

    public override void CopyTo(Stream destination, int bufferSize)
    {
        byte[] part = new byte[Math.Max(1, bufferSize)];
        for (int read; (read = Read(part.AsSpan())) > 0;) destination.Write(part, 0, read);
    }

    public override async Task CopyToAsync(Stream destination, int bufferSize, CancellationToken cancellationToken)
    {
        byte[] part = new byte[Math.Max(1, bufferSize)];
        for (int read; (read = await ReadAsync(part, cancellationToken)) > 0;) await destination.WriteAsync(part.AsMemory(0, read), cancellationToken);
    }

    private void Combine(Span<byte> bytes)
    {
        foreach (ref byte b in bytes) b ^= _key;
    }
}
