using System.Text.Json.Serialization;
using System.Text.RegularExpressions;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_dynamic_classification_result: a setting with a value for each class.</summary>
public sealed partial class ConfigDynamicClassificationResultRawMeta : IPrimaryKey
{
    private List<string>? _tagList;

    [JsonPropertyName("config_name"), PrimaryKey] public string ConfigName { get; set; } = "";

    /// <summary>Which class counts, as an expression over tags.</summary>
    [JsonPropertyName("tags")] public string Tags { get; set; } = "";

    [JsonPropertyName("default")] public string Default { get; set; } = "";

    [JsonPropertyName("class1")] public string Class1 { get; set; } = "";

    [JsonPropertyName("class2")] public string Class2 { get; set; } = "";

    [JsonPropertyName("class3")] public string Class3 { get; set; } = "";

    [JsonPropertyName("class4")] public string Class4 { get; set; } = "";

    [JsonPropertyName("class5")] public string Class5 { get; set; } = "";

    /// <summary>The names in the expression, each once. A number is none.</summary>
    [JsonIgnore] public List<string> TagList => _tagList ??= [.. Names().Matches(Tags).Select(static name => name.Value).Distinct()];

    public object GetKey() => ConfigName;

    /// <summary>From 0; below that the default counts.</summary>
    public string GetClassValue(int index)
    {
        if (index >= ConfigDynamicClassificationConditionRawMeta.Classes) Log.Error($"GetClassValue: index is invalid, index={index}");
        return index switch { 0 => Class1, 1 => Class2, 2 => Class3, 3 => Class4, 4 => Class5, _ => Default };
    }

    [GeneratedRegex(@"(?<!\w)[^\W\d]\w*")]
    private static partial Regex Names();
}
