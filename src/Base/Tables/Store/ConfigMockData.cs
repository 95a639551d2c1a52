using System.Text.Json.Serialization;

namespace QuietPieces.Base.Tables;

/// <summary>Cells that a developer has changed, by table and row. Lies in the data folder as JSON.</summary>
public sealed class ConfigMockData
{
    [JsonPropertyName("configs")] public List<ConfigMockTable> Configs { get; set => field = value ?? []; } = [];
}

public sealed class ConfigMockTable
{
    public ConfigMockTable() { }

    public ConfigMockTable(List<ConfigMockItem> items, string tableName) => (Items, TableName) = (items, tableName);

    [JsonPropertyName("items")] public List<ConfigMockItem> Items { get; set => field = value ?? []; } = [];

    [JsonPropertyName("tableName")] public string TableName { get; set; } = "";

    public override string ToString() => $"table:{TableName}\n{string.Concat(Items.Select(static item => $"  {item}\n"))}";
}

/// <summary>A row, by its key as text.</summary>
public sealed class ConfigMockItem
{
    public ConfigMockItem() { }

    public ConfigMockItem(string itemName, List<ConfigMockValue> values) => (ItemName, Values) = (itemName, values);

    [JsonPropertyName("itemName")] public string ItemName { get; set; } = "";

    [JsonPropertyName("values")] public List<ConfigMockValue> Values { get; set => field = value ?? []; } = [];

    public override string ToString() => $"item:{ItemName}\n{string.Concat(Values.Select(static value => $"  {value}\n"))}";

    /// <summary>A column and the text of its cell.</summary>
    public sealed class ConfigMockValue
    {
        public ConfigMockValue() { }

        public ConfigMockValue(string name, string value) => (Name, Value) = (name, value);

        [JsonPropertyName("name")] public string Name { get; set; } = "";

        [JsonPropertyName("value")] public string Value { get; set; } = "";

        public override string ToString() => $"title:{Name},value:{Value}";
    }
}

/// <summary>What the editor offers of one table. Worked out when it is chosen.</summary>
public sealed class ConfigContent(string name, Func<List<string>> readItems, Func<List<string>> readTitles)
{
    public string Name { get; } = name;

    /// <summary>The key of every row, in table order.</summary>
    public List<string> Items => field ??= readItems();

    public List<string> Titles => field ??= readTitles();
}
