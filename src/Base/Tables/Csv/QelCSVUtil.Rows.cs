using System.Reflection;

namespace QuietPieces.Base.Tables;

/// <summary>Rows that are made, changed and put back by column names.</summary>
public static partial class QelCSVUtil
{
    public static PropertyInfo? GetPkPropertyInfo(Type rowType) => MemberInfoHelper.PrepareMemberInfos(rowType).Key;

    public static PropertyInfo? GetPropertyInfo(Type rowType, string column) => Columns(rowType).GetValueOrDefault(column);

    /// <summary>A key as text, as the row's key property holds it.</summary>
    public static object GetValue(string text, Type type) => CsvParserExecutor.Convert(text, type, CsvParser.IsYes);

    public static object CopyCsvModel(object row)
    {
        object copy = MemberInfoHelper.PrepareMemberInfos(row.GetType()).Create();
        ResetObjectProperties(copy, row);
        return copy;
    }

    /// <summary>Needs a text for every column; else there is no row, and the message names what is missing.</summary>
    public static (object? Row, string Message) CreateCsvModel(Type rowType, IReadOnlyDictionary<string, string> values)
    {
        var members = MemberInfoHelper.PrepareMemberInfos(rowType);
        string missing = string.Concat(members.Properties.Keys.Where(column => !values.ContainsKey(column)).Select(static column => column + ", "));
        if (missing.Length > 0) return (null, $"{rowType.Name} field not delivered: {missing}");
        object row = members.Create();
        foreach (var (column, property) in members.Properties) property.SetValue(row, CsvParser.ParseValueFromStr(values[column], property.PropertyType));
        return (row, "");
    }

    /// <summary>Sets what it knows, also where a column is unknown.</summary>
    public static (bool Success, string Message) ResetPropertyValues(object row, IReadOnlyDictionary<string, string> values)
    {
        string unknown = "";
        foreach (var (column, text) in values)
        {
            if (GetPropertyInfo(row.GetType(), column) is { } property) property.SetValue(row, CsvParser.ParseValueFromStr(text, property.PropertyType));
            else unknown += column + ", ";
        }

        return unknown.Length == 0 ? (true, "") : (false, $"{row.GetType().Name} There is no corresponding field in the code: {unknown}");
    }

    public static void ResetObjectProperties(object? target, object? source)
    {
        if (target is null || source is null) return;
        foreach (var property in Columns(target.GetType()).Values) property.SetValue(target, property.GetValue(source));
    }
}
