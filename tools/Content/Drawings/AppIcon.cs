namespace QuietPieces.Content;

/// <summary>The program's own icon, as Windows wants it inside the program: one picture for each size.</summary>
internal static class AppIcon
{
    public const string Path = "icon.ico";
    private const int Header = 6, Entry = 16;
    private static readonly int[] Sizes = [16, 24, 32, 48, 64, 256];

    public static byte[] From(SKBitmap drawing)
    {
        byte[][] pictures = [.. Sizes.Select(size => Png(drawing, size))];
        using var file = new MemoryStream();
        using var to = new BinaryWriter(file);
        to.Write((short)0);
        to.Write((short)1);
        to.Write((short)Sizes.Length);
        int at = Header + Entry * Sizes.Length;
        for (int i = 0; i < Sizes.Length; i++)
        {
            // 256 is written as 0.
            to.Write((byte)Sizes[i]);
            to.Write((byte)Sizes[i]);
            to.Write((short)0);
            to.Write((short)1);
            to.Write((short)32);
            to.Write(pictures[i].Length);
            to.Write(at);
            at += pictures[i].Length;
        }

        foreach (byte[] picture in pictures) to.Write(picture);
        return file.ToArray();
    }

    private static byte[] Png(SKBitmap drawing, int size)
    {
        using var small = drawing.Resize(new SKImageInfo(size, size), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        using var data = small.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }
}
