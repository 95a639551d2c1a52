namespace QuietPieces.Game.Tables;

/// <summary>The cells of all lines that have as many as the header. No quoting: every comma parts two cells.</summary>
internal readonly struct Cells
{
    private readonly string _text;

    /// <summary>Where each cell starts, and behind the last of a row the end of its line, plus one.</summary>
    private readonly int[] _starts;
    private readonly int _width;

    private Cells(string text, int[] starts, int width, int rows) => (_text, _starts, _width, Rows) = (text, starts, width, rows);

    public int Rows { get; }

    public ReadOnlySpan<char> this[int row, int column]
    {
        get
        {
            int at = (row * _width) + column, start = _starts[at];
            return _text.AsSpan(start, _starts[at + 1] - start - 1);
        }
    }

    public static Cells Of(CsvLines lines, int from, int columns, List<CsvFault> faults)
    {
        int width = columns + 1, rows = 0;
        int[] starts = new int[(lines.Lines.Count - from) * width];
        for (int i = from; i < lines.Lines.Count; i++)
        {
            var line = lines[i];
            if (line.Length == 0 && columns > 1) continue;
            if (Split(line, lines.Lines[i].Start.Value, starts.AsSpan(rows * width, width))) rows++;
            else faults.Add(new CsvFault(i, $"values:{line.Count(',') + 1}  keys:{columns}  line:{line}"));
        }

        return new Cells(lines.Text, starts, width, rows);
    }

    private static bool Split(ReadOnlySpan<char> line, int offset, Span<int> starts)
    {
        int cell = 0;
        starts[0] = offset;
        for (int i = 0; i < line.Length; i++)
        {
            if (line[i] != ',') continue;
            if (++cell == starts.Length - 1) return false;
            starts[cell] = offset + i + 1;
        }

        starts[cell + 1] = offset + line.Length + 1;
        return cell == starts.Length - 2;
    }
}
