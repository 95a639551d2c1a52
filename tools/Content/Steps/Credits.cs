using System.Text;

namespace QuietPieces.Content;

/// <summary>Who made what, as the licences ask for it.</summary>
internal static class Credits
{
    public static void Add(Workshop shop, List<Picture> pictures)
    {
        string list = Sources.At("credits.csv");
        shop.Add("credits.txt", shop.HashOf(list) + shop.HashOf(PictureList.File), () =>
        {
            var text = new StringBuilder("""
                Quiet Pieces: who made what

                The pictures lie in the game's files in a form of their own, but they are free: the plain files, under the licences named here,
                are in the folder content/pictures of the game's sources. The texts of the licences lie in the folder "licences" beside this file.

                Pictures

                """.Replace("\r", ""));
            foreach (var p in pictures.OrderBy(p => p.Title, StringComparer.Ordinal))
            {
                text.Append($"{p.Title}, by {p.Author}. {p.Licence} ({p.LicenceUrl}). Source: {p.Source}. Changes: {(p.Changes.Length > 0 ? p.Changes : "none")}.\n");
            }

            text.Append("\nFonts, icons, sounds\n");
            foreach (string line in File.ReadLines(list).Skip(1))
            {
                string[] c = Cells(line);
                if (c.Length >= 8 && c[0] is not ("drawing" or "scene")) text.Append($"{c[2]}, by {c[3]}. {c[4]} ({c[5]}). Source: {c[6]}. Changes: {c[7]}.\n");
            }

            return Encoding.UTF8.GetBytes(text.ToString());
        });
    }

    /// <summary>This delivered list alone quotes cells with commas.</summary>
    private static string[] Cells(string line)
    {
        var cells = new List<string>();
        var cell = new StringBuilder();
        bool quoted = false;
        foreach (char c in line)
        {
            if (c == '"') quoted = !quoted;
            else if (c == ',' && !quoted)
            {
                cells.Add(cell.ToString());
                cell.Clear();
            }
            else cell.Append(c);
        }

        return [.. cells, cell.ToString()];
    }
}
