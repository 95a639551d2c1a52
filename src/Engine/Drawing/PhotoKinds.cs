using System.Text;

namespace QuietPieces.Engine;

internal enum FileKind
{
    Unknown,

    /// <summary>Decoded smaller than it is, so its size hardly matters.</summary>
    Reducible,

    /// <summary>Always decoded whole.</summary>
    Whole,

    /// <summary>A photo, but of a kind that can't be read here.</summary>
    Foreign,
}

/// <summary>What a file is, by its first bytes. Its name may say anything.</summary>
internal static class PhotoKinds
{
    /// <summary>So many bytes are enough.</summary>
    public const int HeadLength = 16;

    /// <summary>Behind "ftyp": HEIC and AVIF in their variants, and a raw format. Films begin alike.</summary>
    private static readonly string[] Brands = ["heic", "heix", "heim", "heis", "hevc", "hevx", "mif1", "msf1", "avif", "avis", "crx "];

    /// <summary>TIFF and the raw formats that are built on it, three raw formats of their own, and JPEG's successors.</summary>
    private static readonly byte[][] ForeignHeads =
    [
        [.. "II*\0"u8], [.. "MM\0*"u8], [.. "FUJIFILM"u8], [.. "IIRO"u8], [.. "IIU\0"u8], [0xFF, 0x0A],
        [0, 0, 0, 12, .. "JXL "u8], [0, 0, 0, 12, .. "jP  "u8],
    ];

    public static FileKind Of(ReadOnlySpan<byte> head)
    {
        if (head.StartsWith<byte>([0xFF, 0xD8, 0xFF])) return FileKind.Reducible;
        if (head.StartsWith("RIFF"u8) && head[8..].StartsWith("WEBP"u8)) return FileKind.Reducible;
        if (head.StartsWith<byte>([0x89, .. "PNG"u8]) || head.StartsWith("GIF8"u8) || head.StartsWith("BM"u8)) return FileKind.Whole;
        if (head.Length >= 12 && head[4..].StartsWith("ftyp"u8))
        {
            return Brands.Contains(Encoding.Latin1.GetString(head.Slice(8, 4))) ? FileKind.Foreign : FileKind.Unknown;
        }

        foreach (byte[] foreign in ForeignHeads)
        {
            if (head.StartsWith(foreign)) return FileKind.Foreign;
        }

        return FileKind.Unknown;
    }
}
