using System.Text;

namespace QuietPieces.Content;

/// <summary>Lists that people write: cells with commas stand in quotes, and a quote within them is written twice. The game's own tables know no quotes.</summary>
internal static class QuotedCsv
{
    /// <summary>The rows by the names of the first line, each with its line number. What has another number of cells is a fault.</summary>
    public static List<QuotedRow> Read(string file, Faults faults)
    {
        string[] lines = File.ReadAllLines(file);
        string[] names = [.. Cells(lines.FirstOrDefault("").TrimStart('\uFEFF'))];
        var rows = new List<QuotedRow>();
        for (int i = 1; i < lines.Length; i++)
        {
            if (lines[i].Length == 0) continue;
            string[] cells = Cells(lines[i]);
            if (cells.Length == names.Length) rows.Add(new QuotedRow(file, i + 1, names.Zip(cells).ToDictionary(static p => p.First, static p => p.Second)));
            else faults.Add(file, i + 1, "QP04", $"{cells.Length} cells, the header has {names.Length}");
        }

        return rows;
    }

    public static string[] Cells(string line)
    {
        var cells = new List<string>();
        var cell = new StringBuilder();
        bool quoted = false;
        foreach (var (i, c) in line.Index())
        {
            if (c == '"')
            {
                // The second one of two is the quote that is meant.
                if (!quoted && i > 0 && line[i - 1] == '"') cell.Append(c);
                quoted = !quoted;
            }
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

internal sealed record QuotedRow(string File, int Line, Dictionary<string, string> Cells)
{
    public string this[string column] => Cells.GetValueOrDefault(column, "");

    public int Number(string column, Faults faults)
    {
        if (int.TryParse(this[column], out int number)) return number;
        faults.Add(File, Line, "QP50", $"\"{this[column]}\" is no number for {column}");
        return 0;
    }

    /// <summary>In each language that the list has: "text" is English, "text_de" German.</summary>
    public Dictionary<string, string> Texts(string column) => Cells.Where(c => c.Key == column || c.Key.StartsWith(column + "_", StringComparison.Ordinal))
        .ToDictionary(c => c.Key == column ? "en" : c.Key[(column.Length + 1)..], static c => c.Value);
}
