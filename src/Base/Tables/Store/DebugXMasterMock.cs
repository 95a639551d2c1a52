using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Text.Json;
using static QuietPieces.Base.Tables.ConfigMockItem;

namespace QuietPieces.Base.Tables;

/// <summary>
/// Overrides of single cells, for developers. They count only in a debug runtime: there the store lays the kept ones over its rows at every start.
/// In a running game an override shows where the value wasn't read yet.
/// </summary>
public static class DebugXMasterMock
{
    private const string NotFound = "Not Found";
    private static ConfigMockData? _memoryData;

    static DebugXMasterMock() => Statics.OnReset(static () => _memoryData = null);

    private static string localPath => Path.Combine(QelFileUtil.RootPersistentDataPath(), "config_mock.json");

    private static ConfigMockData memoryData => _memoryData ??= LoadFromLocal();

    private static Dictionary<string, Type> allConfigType => QelXMaster.DebugGetAllMapper();

    /// <summary>For this run.</summary>
    public static void AddToMemoryCache(string tableName, string itemName, string key, string value) => SetMemoryDataCache(tableName, itemName, key, value);

    /// <summary>For later starts, too.</summary>
    public static void AddToLocalCache(string tableName, string itemName, string key, string value) => AddToLocalCache(tableName, itemName, [(key, value)]);

    /// <summary>Several cells of a row at once, in the order of its columns.</summary>
    public static void AddToLocalCache(string tableName, string itemName, IEnumerable<(string Key, string Value)> cells)
    {
        foreach (var (key, value) in cells) SetMemoryDataCache(tableName, itemName, key, value);
        QelFileUtil.WriteAllTextAsync(localPath, JsonSerializer.Serialize(memoryData));
    }

    public static void ClearAllCache()
    {
        _memoryData = new ConfigMockData();
        QelFileUtil.DeleteFileAsync(localPath);
    }

    public static bool ContainTable(string tableName) => memoryData.Configs.Exists(table => table.TableName == tableName);

    public static string GetAllMemoryContentInfo() => $"configs:\n{string.Concat(memoryData.Configs.Select(static table => $"{table}\n"))}";

    /// <summary>Every table, by name.</summary>
    public static List<ConfigContent> GetAllConfigValues() =>
    [
        .. allConfigType.OrderBy(static table => table.Key, StringComparer.Ordinal).Select(static table => new ConfigContent(
            table.Key, () => [.. QelXMaster.Internal_GetRawMetasAsObject(table.Value).Select(GetMetaPrimaryKey)], () => GetTypeAttributesValue(table.Value))),
    ];

    /// <summary>The text of a cell as the game reads it now; the override is laid over the row first.</summary>
    public static string GetConfigItemValue(string config, string item, string title)
    {
        if (!allConfigType.TryGetValue(config, out var type)) return NotFound;
        if (QelXMaster.Internal_GetRawMetasAsObject(type).Find(row => GetMetaPrimaryKey(row) == item) is not { } found) return NotFound;
        MockMeta(found, item);
        var members = MemberInfoHelper.PrepareMemberInfos(type);
        object? value = members.Properties.TryGetValue(title, out var property) ? property.GetValue(found) : members.Fields.TryGetValue(title, out var field) ? field.GetValue(found) : NotFound;
        return value is Enum ? Convert.ToInt64(value, CultureInfo.InvariantCulture).ToString(CultureInfo.InvariantCulture) : Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
    }

    /// <summary>As text.</summary>
    public static string GetMetaPrimaryKey(object meta)
    {
        if (meta is IPrimaryKey row) return Convert.ToString(row.GetKey(), CultureInfo.InvariantCulture) ?? "";
        var members = MemberInfoHelper.PrepareMemberInfos(meta.GetType());
        var member = members.Key ?? (MemberInfo?)members.Properties.Values.FirstOrDefault() ?? members.Fields.Values.FirstOrDefault();
        return Convert.ToString((member as PropertyInfo)?.GetValue(meta) ?? (member as FieldInfo)?.GetValue(meta), CultureInfo.InvariantCulture) ?? "";
    }

    /// <summary>The columns that a cell can have, that of the key first: an added row is known by it. What a row only works out is none.</summary>
    public static List<string> GetTypeAttributesValue(Type type)
    {
        var members = MemberInfoHelper.PrepareMemberInfos(type);
        return [.. members.Fields.Keys.Concat(members.Properties.Keys).OrderByDescending(column => column == members.KeyColumn)];
    }

    public static string GetTypeConfigName(Type type) => allConfigType.FirstOrDefault(table => table.Value == type).Key ?? "";

    /// <summary>Changes the row itself, so every reader of the store sees it.</summary>
    public static T MockMeta<T>(T source, string metaKey) where T : class
    {
        string name = GetTypeConfigName(source.GetType());
        foreach (var table in memoryData.Configs.Where(table => table.TableName == name))
        {
            if (table.Items.Find(item => item.ItemName == metaKey) is { } found) SetItemValues(source, found.Values);
        }

        return source;
    }

    /// <summary>The rows of the store with all overrides, and behind them the added ones.</summary>
    public static List<object> MockDawMetas(Type type)
    {
        var rows = QelXMaster.Internal_GetRawMetasAsObject(type);
        Lay(rows, type);
        return rows;
    }

    /// <summary>Lays what was kept over tables that weren't read yet.</summary>
    internal static void LayOver(IReadOnlyDictionary<Type, IList> tables)
    {
        foreach (var table in memoryData.Configs)
        {
            if (allConfigType.TryGetValue(table.TableName, out var type) && tables.TryGetValue(type, out var rows)) Lay(rows, type);
        }
    }

    private static void Lay(IList rows, Type type)
    {
        string name = GetTypeConfigName(type);
        var items = memoryData.Configs.Where(table => table.TableName == name).SelectMany(static table => table.Items)
            .DistinctBy(static item => item.ItemName).ToDictionary(static item => item.ItemName);
        foreach (object row in rows)
        {
            if (items.Remove(GetMetaPrimaryKey(row), out var item)) SetItemValues(row, item.Values);
        }

        MockCustomMeta(rows, type, items.Values);
    }

    /// <summary>Rows that begin with their own key were added as a whole.</summary>
    private static void MockCustomMeta(IList source, Type type, IEnumerable<ConfigMockItem> items)
    {
        var members = MemberInfoHelper.PrepareMemberInfos(type);
        foreach (var item in items)
        {
            if (item.Values is [var first, ..] && first.Name == members.KeyColumn && first.Value == item.ItemName) source.Add(SetItemValues(members.Create(), item.Values));
        }
    }

    private static T SetItemValues<T>(T sourceValue, List<ConfigMockValue> values) where T : class
    {
        var cells = new Dictionary<string, string>();
        foreach (var value in values) cells[value.Name] = value.Value;
        try
        {
            QelCSVUtil.ResetPropertyValues(sourceValue, cells);
        }
        catch (Exception e) when (e is ArgumentException or NotSupportedException or FormatException)
        {
            QelLog.LogWarning($"An override of {sourceValue.GetType().Name} can't be read: {e.Message}");
        }

        return sourceValue;
    }

    private static void SetMemoryDataCache(string tableName, string itemName, string key, string value)
    {
        var table = memoryData.Configs.Find(t => t.TableName == tableName);
        if (table is null) memoryData.Configs.Add(table = new ConfigMockTable([], tableName));
        var item = table.Items.Find(i => i.ItemName == itemName);
        if (item is null) table.Items.Add(item = new ConfigMockItem(itemName, []));
        if (item.Values.Find(v => v.Name == key) is { } known) known.Value = value;
        else item.Values.Add(new ConfigMockValue(key, value));
    }

    /// <summary>What can't be read is kept under another name, and nothing is overridden.</summary>
    private static ConfigMockData LoadFromLocal()
    {
        try
        {
            return File.Exists(localPath) ? JsonSerializer.Deserialize<ConfigMockData>(File.ReadAllText(localPath)) ?? new() : new();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException)
        {
            QelLog.LogWarning($"{localPath} can't be read and is kept as config_mock.damaged.json: {e.Message}");
            if (e is JsonException) PatientFiles.Move(localPath, Path.ChangeExtension(localPath, ".damaged.json"));
            return new ConfigMockData();
        }
    }
}
