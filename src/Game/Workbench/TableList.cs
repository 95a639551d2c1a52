/*
 * Writes table contents as text: row counts when no table is named, otherwise one table as
 * comma-joined lines under its column names. Lines first sets both row mappers, initializes
 * QelXMaster and prepares the local tables, since Rows reads through them afterwards. An unknown
 * name gives a single line that says so.
 */
using System.Collections;
using System.Globalization;

namespace QuietPieces.Game.Workbench;

/// <summary>The tables as the game reads them, in lines for a terminal.</summary>
public static class TableList
{
    /// <summary>Every table with its number of rows, or the rows of one.</summary>
    public static IEnumerable<string> Lines(string? table)
    {
        QelXMaster.SetConfigMapper(RowTypes.Config);
        QelXMaster.SetCmsMapper(RowTypes.Cms);
        QelXMaster.Initialize(null);
        LocalTables.Prepare();
        // Counting happens while the caller enumerates. Names are padded to 46 characters and
        // counts right-aligned in 6.
        if (table is null) return RowTypes.Config.Concat(RowTypes.Cms).Concat(RowTypes.Local).Select(static t => $"{t.Key,-46}{Rows(t.Key, t.Value).Count,6}");
        return RowTypes.Of(table) is { } type ? Text(Rows(table, type), type) : [$"There is no table \"{table}\""];
    }

    private static IList Rows(string name, Type type)
    {
        if (!RowTypes.Local.ContainsKey(name)) return QelXMaster.Internal_GetRawMetasAsObject(type);
        try
        {
            return QelCSVUtil.ModelListWithPath(QelConfigPathUtil.GetInitCsvFilePath(QelConfigPathUtil.LocalCsvFolderName, name, "csv"), QelCSVUtil.DataStart, type);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // A local table whose file can't be read counts as empty, so it shows 0 and the
            // listing goes on.
            return Array.Empty<object>();
        }
    }

    private static IEnumerable<string> Text(IList rows, Type type)
    {
        var columns = QelCSVUtil.Columns(type);
        yield return string.Join(',', columns.Keys);
        foreach (object row in rows) yield return string.Join(',', columns.Values.Select(c => Convert.ToString(c.GetValue(row), CultureInfo.InvariantCulture)));
    }
}
