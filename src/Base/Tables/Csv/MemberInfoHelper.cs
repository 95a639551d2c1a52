using System.Collections.Concurrent;
using System.Reflection;
using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>The members of a row type that columns fill. Worked out once for each type; any thread.</summary>
internal static class MemberInfoHelper
{
    private static readonly ConcurrentDictionary<Type, RowMembers> Known = new();

    public static RowMembers PrepareMemberInfos(Type rowType) =>
        Known.GetOrAdd(rowType, static type => (RowMembers)Activator.CreateInstance(typeof(RowMembers<>).MakeGenericType(type))!);
}

/// <summary>
/// A member is a column under its declared JSON name or its own. Members marked as ignored are none, and neither are those that can't be written.
/// </summary>
internal abstract class RowMembers
{
    protected RowMembers(Type rowType)
    {
        foreach (var field in rowType.GetFields(BindingFlags.Instance | BindingFlags.Public))
        {
            if (ColumnOf(field, out _) is { } column) Fields[column] = field;
        }

        foreach (var property in rowType.GetProperties(BindingFlags.Instance | BindingFlags.Public))
        {
            if (property.SetMethod is null || ColumnOf(property, out bool isKey) is not { } column) continue;
            Properties[column] = property;
            if (isKey && Key is null) (Key, KeyColumn) = (property, column);
        }
    }

    /// <summary>In the order of their declaration.</summary>
    public OrderedDictionary<string, PropertyInfo> Properties { get; } = [];

    /// <summary>A property of the same column goes first.</summary>
    public Dictionary<string, FieldInfo> Fields { get; } = [];

    public PropertyInfo? Key { get; }

    public string? KeyColumn { get; }

    /// <summary>The rows below the line <paramref name="start"/>, as a list of the row type.</summary>
    public abstract System.Collections.IList Parse(CsvText text, int start, bool needsKey, List<CsvFault> faults);

    public abstract object Create();

    /// <summary>Null for a member that is marked as ignored. Asks for all marks at once: this runs at every start.</summary>
    private static string? ColumnOf(MemberInfo member, out bool isKey)
    {
        string column = member.Name;
        isKey = false;
        foreach (object mark in member.GetCustomAttributes(inherit: false))
        {
            if (mark is JsonIgnoreAttribute) return null;
            if (mark is JsonPropertyNameAttribute { Name.Length: > 0 } name) column = name.Name;
            isKey |= mark is PrimaryKeyAttribute or UniqueAttribute;
        }

        return column;
    }
}
