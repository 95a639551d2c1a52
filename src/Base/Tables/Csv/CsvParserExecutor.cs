namespace QuietPieces.Base.Tables;

/// <summary>What the cells of a table mean while it is read.</summary>
public static class CsvParserExecutor
{
    /// <summary>Every digit counts, a minus anywhere makes it negative, all else is skipped: 2024/03/07 is 20240307.</summary>
    public static int CustomIntParse(ReadOnlySpan<char> cell)
    {
        int value = 0;
        bool negative = false;
        foreach (char c in cell)
        {
            if (char.IsAsciiDigit(c)) value = unchecked((value * 10) + c - '0');
            else negative |= c == '-';
        }

        return negative ? -value : value;
    }

    /// <summary>The first character decides.</summary>
    public static bool CustomBoolParse(ReadOnlySpan<char> cell) => cell.Length > 0 && cell[0] is 'T' or 't' or 'Y' or 'y' or '1';

    public static bool ParseBoolFromStr(string text) => CustomBoolParse(text);

    /// <summary>For all members that no quicker way knows.</summary>
    public static object ParseValueFromStr(string text, Type type) => Convert(text, type, ParseBoolFromStr);

    /// <summary>A number that can't be read is 0. Each converter brings a flag rule of its own: they differ on purpose, because stored tables rely on each.</summary>
    internal static object Convert(string text, Type type, Func<string, bool> flag)
    {
        if (type == typeof(string)) return text;
        if (type == typeof(int)) return QelValueUtils.IntTryParse(text, out int number) ? number : 0;
        if (type == typeof(bool)) return flag(text);
        if (type == typeof(float)) return QelValueUtils.FloatTryParse(text, out float fraction) ? fraction : 0f;
        if (type == typeof(double)) return QelValueUtils.DoubleTryParse(text, out double large) ? large : 0d;
        if (type.IsEnum) return Enum.Parse(type, text, ignoreCase: true);
        throw new NotSupportedException($"data type not supported：{type.FullName}  val：{text}");
    }
}
