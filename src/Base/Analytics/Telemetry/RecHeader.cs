using System.Buffers.Binary;

namespace QuietPieces.Base.Analytics;

/// <summary>The beginning of a queue's file: eight numbers of two bytes, two of them free.</summary>
public struct RecHeader
{
    public const int Length = 16;

    public short Sign;

    /// <summary>Bytes of a slot.</summary>
    public short RecSize;

    /// <summary>Slots of the ring.</summary>
    public short RecMax;

    /// <summary>Records, not slots.</summary>
    public short RecCount;

    /// <summary>Where the oldest record begins.</summary>
    public short RecFirst;

    /// <summary>Where the next one will.</summary>
    public short RecLast;

    public readonly bool IsSound => RecCount >= 0 && RecCount <= RecMax && RecFirst >= 0 && RecFirst < RecMax && RecLast >= 0 && RecLast < RecMax;

    public static RecHeader FromBytes(ReadOnlySpan<byte> bytes) => new()
    {
        Sign = At(bytes, 0), RecSize = At(bytes, 1), RecMax = At(bytes, 2), RecCount = At(bytes, 3), RecFirst = At(bytes, 4), RecLast = At(bytes, 5),
    };

    public readonly void GetBytes(Span<byte> bytes)
    {
        bytes.Clear();
        ReadOnlySpan<short> fields = [Sign, RecSize, RecMax, RecCount, RecFirst, RecLast];
        for (int i = 0; i < fields.Length; i++) BinaryPrimitives.WriteInt16LittleEndian(bytes[(i * 2)..], fields[i]);
    }

    private static short At(ReadOnlySpan<byte> bytes, int field) => BinaryPrimitives.ReadInt16LittleEndian(bytes[(field * 2)..]);
}
