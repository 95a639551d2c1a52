using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_dynamic_classification_condition: the ranges that put a player into a class for good. A range is "low|high"; "-" and "+" have no end.</summary>
public sealed class ConfigDynamicClassificationConditionRawMeta : IPrimaryKey
{
    [JsonPropertyName("tag"), PrimaryKey] public string Tag { get; set; } = "";

    [JsonPropertyName("switch")] public bool Switch { get; set; }

    [JsonPropertyName("class1")] public string Class1 { get; set; } = "";

    [JsonPropertyName("class2")] public string Class2 { get; set; } = "";

    [JsonPropertyName("class3")] public string Class3 { get; set; } = "";

    [JsonPropertyName("class4")] public string Class4 { get; set; } = "";

    [JsonPropertyName("class5")] public string Class5 { get; set; } = "";

    public object GetKey() => Tag;
}
