namespace QuietPieces.Base.Tables;

/// <summary>What values mean that change the rows of a table after it was read.</summary>
public static class CsvParser
{
    public static object ParseValueFromStr(string text, Type type) => CsvParserExecutor.Convert(text, type, ParseBoolFromStr);

    /// <summary>The first character decides where it can; else the whole word.</summary>
    public static bool ParseBoolFromStr(string text) => text.Length > 0 && text[0] switch
    {
        '1' or 'T' or 't' or 'Y' or 'y' => true,
        '0' or 'F' or 'f' or 'N' or 'n' => false,
        _ => IsYes(text),
    };

    internal static bool IsYes(string text) => text.ToLowerInvariant().Trim() is "1" or "true" or "yes" or "t" or "y";
}
