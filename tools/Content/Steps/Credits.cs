using System.IO.Enumeration;
using System.Text;

namespace QuietPieces.Content;

/// <summary>Who made what, as the licences ask for it.</summary>
internal static class Credits
{
    private static readonly string[] Folders = ["fonts", "icons", "sounds"];

    public static void Add(Workshop shop, List<Picture> pictures)
    {
        string list = Sources.At("credits.csv");
        string[][] rows = [.. File.ReadLines(list).Select(QuotedCsv.Cells)];
        string story = Sources.At("story");
        var scenes = Directory.Exists(story) ? Directory.GetDirectories(story).Select(static f => "story/" + Path.GetFileName(f)) : [];
        var files = Folders.SelectMany(f => Sources.FilesIn(f).Select(file => $"{f}/{Path.GetFileName(file)}")).Where(f => !f.EndsWith(".csv", StringComparison.Ordinal))
            .Concat(scenes).Order(StringComparer.Ordinal).ToList();
        var used = new SortedSet<int>();
        for (int i = 1; i < rows.Length; i++)
        {
            if (rows[i].Length != rows[0].Length)
            {
                shop.Faults.Add(list, i + 1, "QP04", $"{rows[i].Length} cells, the header has {rows[0].Length}");
                return;
            }

            if (!File.Exists(Sources.At("licences", rows[i][8]))) shop.Faults.Add(list, i + 1, "QP41", $"the licence's text \"{rows[i][8]}\" isn't in licences/");
            if (rows[i][0] == "library" || files.Exists(f => FileSystemName.MatchesSimpleExpression(rows[i][1], f))) used.Add(i);
        }

        foreach (string file in files)
        {
            if (!rows.Skip(1).Any(r => FileSystemName.MatchesSimpleExpression(r[1], file))) shop.Faults.Add(list, 1, "QP40", $"{file} has no credit");
        }

        shop.Add("credits.txt", $"{shop.HashOf(list)} {shop.HashOf(PictureList.File)} {string.Join(' ', used)}", () =>
        {
            var text = new StringBuilder("""
                Quiet Pieces: who made what

                The pictures lie in the game's files in a form of their own, but they are free: the plain files, under the licences named here,
                are in the folder content/pictures of the game's sources. The texts of the licences lie in the folder "licences" beside this file.

                Pictures

                """.Replace("\r", ""));
            foreach (var p in pictures.OrderBy(p => p.Title, StringComparer.Ordinal)) text.Append(Line(p.Title, p.Author, p.Licence, p.LicenceUrl, p.Source, p.Changes));
            text.Append("\nFonts, icons, sounds, scenes\n");
            foreach (int i in used.Where(i => rows[i][0] != "library")) text.Append(Line(rows[i][2], rows[i][3], rows[i][4], rows[i][5], rows[i][6], rows[i][7]));
            text.Append("\nLibraries\n");
            foreach (int i in used.Where(i => rows[i][0] == "library")) text.Append(Line(rows[i][2], rows[i][3], rows[i][4], rows[i][5], rows[i][6], rows[i][7]));
            return Encoding.UTF8.GetBytes(text.ToString());
        });
    }

    private static string Line(string title, string author, string licence, string url, string source, string changes) =>
        $"{title}, by {author}. {licence} ({url}). Source: {source}. Changes: {(changes.Length > 0 ? changes : "none")}.\n";
}
