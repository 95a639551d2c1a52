namespace QuietPieces.Engine;

/// <summary>The checksum of zip entries. The platform's reader doesn't check stored ones.</summary>
internal static class Crc32
{
    private static readonly uint[] Table = MakeTable();

    /// <summary>Four bytes a step.</summary>
    public static uint Of(ReadOnlySpan<byte> data)
    {
        uint crc = uint.MaxValue;
        int i = 0;
        for (; i + 4 <= data.Length; i += 4)
        {
            crc ^= BitConverter.ToUInt32(data.Slice(i, 4));
            crc = Table[768 + (crc & 0xFF)] ^ Table[512 + (crc >> 8 & 0xFF)] ^ Table[256 + (crc >> 16 & 0xFF)] ^ Table[crc >> 24];
        }

        for (; i < data.Length; i++) crc = Table[(crc ^ data[i]) & 0xFF] ^ crc >> 8;
        return ~crc;
    }

    private static uint[] MakeTable()
    {
        uint[] table = new uint[1024];
        for (uint i = 0; i < 256; i++)
        {
            uint value = i;
            for (int bit = 0; bit < 8; bit++) value = (value & 1) != 0 ? 0xEDB88320 ^ value >> 1 : value >> 1;
            table[i] = value;
        }

        for (int i = 256; i < 1024; i++) table[i] = table[table[i - 256] & 0xFF] ^ table[i - 256] >> 8;
        return table;
    }
}
