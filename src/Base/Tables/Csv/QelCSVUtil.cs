using System.Collections;
using System.Reflection;
using System.Text;

namespace QuietPieces.Base.Tables;

public interface IPrimaryKey
{
    /// <summary>A text or a number; the two never meet.</summary>
    object GetKey();
}

/// <summary>
/// Reads tables: names on the first line, remarks on the next two, a row on each that follows. Every comma parts two cells, and a line with another number of cells is skipped.
/// </summary>
public static partial class QelCSVUtil
{
    /// <summary>Where the rows of every table begin.</summary>
    public const int DataStart = 3;

    /// <summary>Columns by their declared names, of one row type.</summary>
    public static IReadOnlyDictionary<string, PropertyInfo> Columns(Type rowType) => MemberInfoHelper.PrepareMemberInfos(rowType).Properties;

    public static List<T> ModelListWithPath<T>(string path, int start = DataStart) where T : class, new() => (List<T>)ModelListWithPath(path, start, typeof(T));

    /// <summary>A list of the row type. A file without the column of its key is no table, and fails like one that isn't there.</summary>
    public static IList ModelListWithPath(string path, int start, Type rowType, string? fileName = null)
    {
        using var text = CsvText.OfFile(path);
        // Most tables have no rows yet. Their types needn't be looked at.
        if (text.IsNamesOnly(start)) return (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(rowType))!;
        return Read(text, start, rowType, fileName ?? Path.GetFileName(path), needsKey: true);
    }

    /// <summary>Fails for a file that isn't a table of this type, also where it has no rows, and for one that leaves nothing to play. For what comes from elsewhere; the tables that ship were looked at when they were packed.</summary>
    public static void CheckFile(string path, Type rowType, string fileName)
    {
        using var text = CsvText.OfFile(path);
        if (!RowTypes.LeavesPlay(Read(text, DataStart, rowType, fileName, needsKey: true))) throw new InvalidDataException("It leaves nothing to play");
    }

    /// <summary>Blank lines of a text don't count at all.</summary>
    public static IList ModelListWithContent(string content, int start, Type rowType, string? fileName = null)
    {
        using var text = CsvText.Of(content, dropBlank: true);
        return Read(text, start, rowType, fileName, needsKey: false);
    }

    /// <summary>As a file is read, with its faults for the caller.</summary>
    public static IList Parse(string content, int start, Type rowType, List<CsvFault> faults)
    {
        using var text = CsvText.Of(content, dropBlank: false);
        return MemberInfoHelper.PrepareMemberInfos(rowType).Parse(text, start, needsKey: false, faults);
    }

    public static string MD5EncryptString(string str) => QelUtils.MD5EncryptString(str);

    public static string GetDiskFileContent(string path) => File.ReadAllText(path);

    public static void WriteDiskFileContent(string path, StringBuilder text) => File.WriteAllText(path, text.ToString());

    private static IList Read(CsvText text, int start, Type rowType, string? fileName, bool needsKey)
    {
        var faults = new List<CsvFault>();
        var rows = MemberInfoHelper.PrepareMemberInfos(rowType).Parse(text, start, needsKey, faults);
        foreach (var fault in faults) QelLog.LogFatal(QelErrorDomain.QelErrorDomain_XMaster, $"Error --- {fileName}  {fault.Text}", FatalLevel.Normal);
        return rows;
    }
}
