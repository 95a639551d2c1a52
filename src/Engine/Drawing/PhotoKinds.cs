using System.Buffers.Binary;
using System.Text;

namespace QuietPieces.Engine;

internal enum FileKind
{
    Unknown,

    Jpeg,
    Png,

    /// <summary>Another one that can be read here.</summary>
    Other,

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
        if (head.StartsWith<byte>([0xFF, 0xD8, 0xFF])) return FileKind.Jpeg;
        if (head.StartsWith("RIFF"u8) && head[8..].StartsWith("WEBP"u8)) return FileKind.Other;
        if (head.StartsWith<byte>([0x89, .. "PNG"u8])) return FileKind.Png;
        if (head.StartsWith("GIF8"u8) || head.StartsWith("BM"u8)) return FileKind.Other;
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

    /// <summary>
    /// So that none takes much more than half a gigabyte. A JPEG file that comes row by row is never whole in memory. What comes in several passes,
    /// each over the whole picture, is, and a PNG file of that kind up to three times.
    /// </summary>
    public static int MostPixels(FileKind kind, ReadOnlySpan<byte> file)
    {
        const int passesOfPng = 28;
        return kind switch
        {
            FileKind.Jpeg when ComesInRows(file) => 400_000_000,
            FileKind.Png when file.Length > passesOfPng && file[passesOfPng] != 0 => 40_000_000,
            _ => 100_000_000,
        };
    }

    /// <summary>
    /// Whether a JPEG file that comes in passes ends before it brought all that can be seen. The decoder is content with what it has, and the rest of
    /// the picture stays coarse. Later passes only refine what is there, by less than anybody sees.
    /// </summary>
    public static bool LacksPasses(ReadOnlySpan<byte> jpeg)
    {
        const byte end = 0xD9, pass = 0xDA;
        if (ComesInRows(jpeg)) return false;
        bool refines = false;
        for (int at = 2; at < jpeg.Length;)
        {
            int mark = jpeg[at..].IndexOf((byte)0xFF) + 1;
            at += mark;
            if (mark == 0 || at >= jpeg.Length) break;
            byte kind = jpeg[at];
            if (kind == end) return false;
            // Another mark, a value of the picture, or a place where one may begin anew.
            if (kind == 0xFF) continue;
            if (kind is 0 or (>= 0xD0 and <= 0xD7))
            {
                at++;
                continue;
            }

            if (at + 2 >= jpeg.Length) break;
            int last = at + BinaryPrimitives.ReadUInt16BigEndian(jpeg[(at + 1)..]);
            if (kind == pass && last < jpeg.Length) refines = jpeg[last] >> 4 > 0;
            at = last + 1;
        }

        return !refines;
    }

    private static bool ComesInRows(ReadOnlySpan<byte> jpeg)
    {
        const byte baseline = 0xC0, extended = 0xC1, pass = 0xDA;
        int colours = 0;
        for (int at = 2; at + 10 < jpeg.Length && jpeg[at] == 0xFF;)
        {
            byte kind = jpeg[at + 1];
            // Any number of these may stand before a part.
            if (kind == 0xFF)
            {
                at++;
                continue;
            }

            if (kind is baseline or extended) colours = jpeg[at + 9];
            else if (kind == pass) return colours > 0 && jpeg[at + 4] == colours;
            at += 2 + BinaryPrimitives.ReadUInt16BigEndian(jpeg[(at + 2)..]);
        }

        return false;
    }
}
