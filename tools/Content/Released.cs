namespace QuietPieces.Content;

/// <summary>Players keep the pictures that they once opened. So what went out is written down, and never changes.</summary>
internal static class Released
{
    public static int Freeze()
    {
        var faults = new Faults();
        var pictures = PictureList.Read(faults);
        faults.Print();
        if (faults.Count > 0) return 1;
        var shop = new Workshop("", "");
        File.WriteAllText(Sources.At("pictures", "released.csv"), "id,fingerprint\n" + string.Concat(pictures.Select(p => $"{p.Id},{shop.HashOf(p.Path)}{p.Centre}\n")));
        return 0;
    }
}
