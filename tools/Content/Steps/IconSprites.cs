namespace QuietPieces.Content;

/// <summary>Icons: white on transparent, 128 × 128. The game colours them.</summary>
internal static class IconSprites
{
    private const int Side = 128;
    private static readonly Lazy<(string Path, string Icon, int Line)[]> Rows = new(() => [.. File.ReadLines(List).Index().Skip(1)
        .Select(static l => (Cells: l.Item.Split(','), Line: l.Index + 1)).Where(static l => l.Cells.Length >= 2)
        .Select(static l => (l.Cells[0], Path.GetFileNameWithoutExtension(l.Cells[1]), l.Line))]);

    public static string List => Sources.At("icons", "icons.csv");

    public static string? IconOf(string path) => Array.Find(Rows.Value, row => row.Path == path).Icon;

    public static void Add(Workshop shop)
    {
        var paths = new HashSet<string>();
        foreach (var (path, icon, line) in Rows.Value)
        {
            if (!paths.Add(path))
            {
                shop.Faults.Add(List, line, "QP06", $"{path} stands here again");
                continue;
            }

            string source = Sources.At("icons", icon + ".svg");
            if (!File.Exists(source))
            {
                shop.Faults.Add(List, line, "QP20", $"{icon}.svg isn't there");
                continue;
            }

            if (!path.StartsWith("ResArt/", StringComparison.Ordinal) || DrawnSprites.Has(path)) continue;
            shop.Add(path + ".png", shop.HashOf(source), () =>
            {
                using var easel = new Easel(Side, Side);
                easel.DrawIcon(icon, 0, 0, Side, SKColors.White);
                return easel.Png();
            });
        }
    }
}
