namespace QuietPieces.Base.Tables;

/// <summary>The cells of the next few lines. No quoting: every comma parts two cells. Columns are filled one after another, and a small block stays near the processor meanwhile.</summary>
internal sealed class Cells(CsvText text, int columns)
{
    private const int MostRows = 64;

    /// <summary>Where each cell starts, and behind the last of a row the end of its line, plus one.</summary>
    private readonly int[] _starts = new int[MostRows * (columns + 1)];
    private readonly int _width = columns + 1;

    public int Rows { get; private set; }

    public ReadOnlySpan<char> this[int row, int column]
    {
        get
        {
            int at = (row * _width) + column;
            return text.At(_starts[at], _starts[at + 1] - 1);
        }
    }

    /// <summary>False at the end. Lines with another number of cells are left out and named.</summary>
    public bool Next(List<CsvFault> faults)
    {
        Rows = 0;
        while (Rows < MostRows && text.Read(out int start, out int end))
        {
            if (start == end && columns > 1) continue;
            if (Split(start, end, _starts.AsSpan(Rows * _width, _width))) Rows++;
            else faults.Add(new CsvFault(text.Line, $"values:{text.At(start, end).Count(',') + 1}  keys:{columns}  line:{text.At(start, end)}"));
        }

        return Rows > 0;
    }

    private bool Split(int start, int end, Span<int> starts)
    {
        var line = text.At(start, end);
        int cell = 0;
        starts[0] = start;
        for (int i = 0; i < line.Length; i++)
        {
            if (line[i] != ',') continue;
            if (++cell == starts.Length - 1) return false;
            starts[cell] = start + i + 1;
        }

        starts[cell + 1] = end + 1;
        return cell == starts.Length - 2;
    }
}
