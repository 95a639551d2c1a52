using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_device: one setting for weak and for strong computers.</summary>
public sealed class ConfigDeviceRawMeta : IPrimaryKey
{
    [JsonPropertyName("key"), Unique] public string Key { get; set; } = "";

    [JsonPropertyName("low")] public string LowValue { get; set; } = "";

    [JsonPropertyName("high")] public string HighValue { get; set; } = "";

    public object GetKey() => Key;
}
