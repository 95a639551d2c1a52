using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_dynamic_classification_result: a setting with a value for each class.</summary>
public sealed class ConfigDynamicClassificationResultRawMeta : IPrimaryKey
{
    [JsonPropertyName("config_name"), PrimaryKey] public string ConfigName { get; set; } = "";

    /// <summary>Which class counts, as an expression over tags.</summary>
    [JsonPropertyName("tags")] public string Tags { get; set; } = "";

    [JsonPropertyName("default")] public string Default { get; set; } = "";

    [JsonPropertyName("class1")] public string Class1 { get; set; } = "";

    [JsonPropertyName("class2")] public string Class2 { get; set; } = "";

    [JsonPropertyName("class3")] public string Class3 { get; set; } = "";

    [JsonPropertyName("class4")] public string Class4 { get; set; } = "";

    [JsonPropertyName("class5")] public string Class5 { get; set; } = "";

    public object GetKey() => ConfigName;
}
