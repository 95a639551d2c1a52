using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_dynamic_classification_condition: the ranges that put a player into a class for good. A range is "low|high"; "-" and "+" have no end.</summary>
public sealed class ConfigDynamicClassificationConditionRawMeta : IPrimaryKey
{
    public const int Classes = 5;

    [JsonPropertyName("tag"), PrimaryKey] public string Tag { get; set; } = "";

    [JsonPropertyName("switch")] public bool Switch { get; set; }

    [JsonPropertyName("class1")] public string Class1 { get; set; } = "";

    [JsonPropertyName("class2")] public string Class2 { get; set; } = "";

    [JsonPropertyName("class3")] public string Class3 { get; set; } = "";

    [JsonPropertyName("class4")] public string Class4 { get; set; } = "";

    [JsonPropertyName("class5")] public string Class5 { get; set; } = "";

    public object GetKey() => Tag;

    /// <summary>From 0.</summary>
    public string GetClassValue(int index) => index switch { 0 => Class1, 1 => Class2, 2 => Class3, 3 => Class4, 4 => Class5, _ => "" };

    /// <summary>Above the low bound, and up to the high one. False where the class has no range.</summary>
    public bool GetClassPairValue(int index, out (float Low, float High) pair)
    {
        pair = default;
        string text = GetClassValue(index);
        if (string.IsNullOrWhiteSpace(text)) return false;
        if (text.Split('|') is not [var low, var high])
        {
            QelLog.LogFatal(0, "OnPictureDurationGroup: value is invalid, value=" + text, FatalLevel.Normal);
            return false;
        }

        pair = (low == "-" ? float.MinValue : Number(low), high == "+" ? float.MaxValue : Number(high));
        return true;
    }

    private static float Number(string text) => QelValueUtils.FloatTryParse(text, out float number) ? number : 0;
}
