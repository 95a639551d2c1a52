/*
 * Compares today's pictures and round cuts with the fingerprints in released.csv. Freeze runs
 * Check first and rewrites the list only when there is no fault, so a listed entry can't be
 * changed or dropped that way, while new ones join.
 */
namespace QuietPieces.Content;

/// <summary>Players keep the pictures that they once opened, and their place in them. So what went out is written down, and never changes.</summary>
internal static class Released
{
    private static string List => Sources.At("pictures", "released.csv");

    public static int Freeze()
    {
        var shop = new Workshop("", "");
        var pictures = PictureList.Read(shop.Faults);
        Check(shop, pictures);
        shop.Faults.Print();
        if (shop.Faults.Count > 0) return 1;
        File.WriteAllText(List, "id,fingerprint\n" + string.Concat(Prints(shop, pictures).Select(p => $"{p.Id},{p.Print}\n")));
        return 0;
    }

    public static void Check(Workshop shop, List<Picture> pictures)
    {
        // Before the first freeze there is nothing to hold to.
        if (!File.Exists(List)) return;
        // Ids must be unique here, or ToDictionary throws; a round cut's name shares this space
        // with the picture ids.
        var now = Prints(shop, pictures).ToDictionary(p => p.Id, p => p.Print);
        string[] lines = File.ReadAllLines(List);
        for (int i = 1; i < lines.Length; i++)
        {
            if (lines[i].Split(',') is not [var id, var print]) continue;
            if (!now.TryGetValue(id, out string? today)) shop.Faults.Add(List, i + 1, "QP14", $"{id} went out to players and can't be taken away");
            else if (today != print) shop.Faults.Add(List, i + 1, "QP14", $"{id} has changed since it went out to players; a better one needs a new id");
        }
    }

    /// <summary>
    /// Spaces join the parts, because Check splits lines at commas and passes over any without
    /// exactly two cells.
    /// </summary>
    private static IEnumerable<(string Id, string Print)> Prints(Workshop shop, List<Picture> pictures) =>
        pictures.DistinctBy(p => p.Id).Select(p => (p.Id, $"{shop.HashOf(p.Path)[..32]} {p.Centre.X} {p.Centre.Y}")).Concat(RoundCut.All.Select(c => (c.Name, PuzzleShapes.Fingerprint(c))));
}
