using System.Globalization;
using QuietPieces.Base.Tables;

namespace QuietPieces.Content;

internal sealed record Picture(int Line, string Id, int Order, string File, string Title, int[] Categories, string Sent, DaysOfYear Days, Vector2 Centre, string Author, string Licence,
    string LicenceUrl, string Source, string Changes)
{
    public string Dir => Id + "a";

    public string Path => Sources.At("pictures", File);
}

/// <summary>content/pictures/pictures.csv, the only list of pictures.</summary>
internal static class PictureList
{
    public static string File => Sources.At("pictures", "pictures.csv");

    /// <summary>The themes by the words that this list has for them: "nature" is the one whose picture is nature.jpg.</summary>
    public static Dictionary<string, int> Themes()
    {
        string[][] rows = [.. System.IO.File.ReadLines(Sources.At("tables", "CMS", "cms_category.csv")).Select(static l => l.TrimStart('\uFEFF').Split(','))];
        int id = Array.IndexOf(rows[0], "ID"), isTheme = Array.IndexOf(rows[0], "IsCategory"), cover = Array.IndexOf(rows[0], "Pic");
        // What is wrong with a row is told where the table is checked.
        return rows.Skip(QelCSVUtil.DataStart).Where(r => r.Length == rows[0].Length && r[isTheme] == "1" && int.TryParse(r[id], out _))
            .GroupBy(r => System.IO.Path.GetFileNameWithoutExtension(r[cover])).ToDictionary(static g => g.Key, g => int.Parse(g.First()[id], CultureInfo.InvariantCulture));
    }

    public static List<Picture> Read(Faults faults)
    {
        var pictures = new List<Picture>();
        string[] lines = System.IO.File.ReadAllLines(File);
        if (lines.Length == 0)
        {
            faults.Add(File, 1, "QP10", "the list of pictures is empty");
            return pictures;
        }

        var themes = Themes();
        var names = lines[0].TrimStart('\uFEFF').Split(',').Select((name, i) => (name, i)).ToDictionary(n => n.name, n => n.i);
        for (int i = 3; i < lines.Length; i++)
        {
            string[] cells = lines[i].Split(',');
            if (lines[i].Length == 0) continue;
            if (cells.Length != names.Count)
            {
                faults.Add(File, i + 1, "QP04", $"{cells.Length} cells, the header has {names.Count}");
                continue;
            }

            string Cell(string name) => cells[names[name]].Replace('^', ',');
            void Fault(string text) => faults.Add(File, i + 1, "QP10", text);
            string id = Cell("id");
            if (!int.TryParse(id, out int number) || number is < 1000 or >= 6_990_000 || id.Contains("403") || id.Contains("404")) Fault($"\"{id}\" can't be an id");
            bool known = pictures.Exists(p => p.Id == id);
            if (known) Fault($"the id {id} is used twice");
            if (!int.TryParse(Cell("order"), out int order)) Fault("order is no number");
            // Both empty: the picture comes only where a table names it, as a present.
            bool hidden = Cell("category").Length == 0 && Cell("sent").Length == 0;
            int[] categories = hidden ? [] : [.. Cell("category").Split('|').Select(c => themes.GetValueOrDefault(c))];
            if (categories.Contains(0)) Fault($"\"{Cell("category")}\" names a theme that cms_category.csv hasn't: there are {string.Join(", ", themes.Keys)}");
            if (!hidden && !DailyPictures.TryDay(Cell("sent"), out _)) Fault("sent is neither a date like 2026/12/24 nor a day of the player's life like +7");
            if (!DaysOfYear.TryParse(Cell("days"), out var days)) Fault($"\"{Cell("days")}\" names no day; write 12/24 or 09/01-11/30");
            if (Cell("author").Length == 0 || Cell("licence").Length == 0) Fault("a picture needs its author and licence");
            if (pictures.Exists(p => p.File == Cell("file"))) Fault($"{Cell("file")} is used twice");
            float Centre(string axis)
            {
                if (Cell(axis).Length == 0) return 0.5f;
                if (!float.TryParse(Cell(axis), CultureInfo.InvariantCulture, out float at) || at is not (>= 0 and <= 1)) Fault($"{axis} is no number from 0 to 1");
                return at;
            }

            var centre = new Vector2(Centre("x"), Centre("y"));
            var picture = new Picture(i + 1, id, order, Cell("file"), Cell("title"), categories, Cell("sent"), days, centre, Cell("author"), Cell("licence"), Cell("licence_url"),
                Cell("source"), Cell("changes"));
            if (!System.IO.File.Exists(picture.Path)) Fault($"{picture.File} isn't there");
            else if (!known) pictures.Add(picture);
        }

        foreach (string file in Sources.FilesIn("pictures"))
        {
            string name = Path.GetFileName(file);
            if (!name.EndsWith(".csv", StringComparison.Ordinal) && !Array.Exists(lines, l => l.Replace('^', ',').Contains(name, StringComparison.Ordinal))) faults.Add(File, 1, "QP11", $"{name} has no row");
        }

        return pictures;
    }
}
