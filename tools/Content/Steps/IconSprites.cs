namespace QuietPieces.Content;

/// <summary>Icons: white on transparent, 128 × 128. The game colours them.</summary>
internal static class IconSprites
{
    private const int Side = 128;
    private static readonly Lazy<Dictionary<string, string>> Files = new(() => File.ReadAllLines(List).Skip(1)
        .Select(l => l.Split(',')).Where(l => l.Length >= 2).ToDictionary(l => l[0], l => Path.GetFileNameWithoutExtension(l[1])));

    public static string List => Sources.At("icons", "icons.csv");

    public static string? IconOf(string path) => Files.Value.GetValueOrDefault(path);

    public static void Add(Workshop shop)
    {
        foreach (var (path, icon) in Files.Value)
        {
            if (!path.StartsWith("ResArt/", StringComparison.Ordinal) || DrawnSprites.Has(path)) continue;
            string source = Sources.At("icons", icon + ".svg");
            if (!File.Exists(source))
            {
                shop.Faults.Add(List, Array.FindIndex(File.ReadAllLines(List), l => l.StartsWith(path + ",", StringComparison.Ordinal)) + 1, "QP20", $"{icon}.svg isn't there");
                continue;
            }

            shop.Add(path + ".png", shop.HashOf(source), () =>
            {
                using var easel = new Easel(Side, Side);
                easel.DrawIcon(icon, 0, 0, Side, SKColors.White);
                return easel.Png();
            });
        }
    }
}
