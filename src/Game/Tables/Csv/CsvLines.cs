namespace QuietPieces.Game.Tables;

/// <summary>A line that is no row: where it stands (from 0), and why.</summary>
public readonly record struct CsvFault(int Line, string Text);

/// <summary>Where the lines of a table lie in its text. Nothing is cut out.</summary>
internal readonly record struct CsvLines(string Text, List<Range> Lines)
{
    /// <summary>Texts that were given in memory count without their blank lines, files with them.</summary>
    public static CsvLines Of(string text, bool dropBlank)
    {
        var lines = new List<Range>();
        int start = text.StartsWith('\uFEFF') ? 1 : 0;
        while (start < text.Length)
        {
            int length = text.AsSpan(start).IndexOfAny('\n', '\r');
            int end = length < 0 ? text.Length : start + length;
            if (end > start || !dropBlank) lines.Add(start..end);
            start = end + 1;
            if (end + 1 < text.Length && text[end] == '\r' && text[end + 1] == '\n') start++;
        }

        return new CsvLines(text, lines);
    }

    public ReadOnlySpan<char> this[int line] => Text.AsSpan(Lines[line]);
}
