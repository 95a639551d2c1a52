using System.Collections.Concurrent;
using System.Reflection;
using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Game.Tables;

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
            if (!field.IsDefined(typeof(JsonIgnoreAttribute))) Fields[ColumnOf(field)] = field;
        }

        foreach (var property in rowType.GetProperties(BindingFlags.Instance | BindingFlags.Public))
        {
            if (property.SetMethod is null || property.IsDefined(typeof(JsonIgnoreAttribute))) continue;
            Properties[ColumnOf(property)] = property;
            if (KeyColumn is not null || !(property.IsDefined(typeof(PrimaryKeyAttribute)) || property.IsDefined(typeof(UniqueAttribute)))) continue;
            (Key, KeyColumn) = (property, ColumnOf(property));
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

    private static string ColumnOf(MemberInfo member) =>
        member.GetCustomAttribute<JsonPropertyNameAttribute>()?.Name is { Length: > 0 } name ? name : member.Name;
}
