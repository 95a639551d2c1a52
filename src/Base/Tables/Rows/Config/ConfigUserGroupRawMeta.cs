using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_user_group: one setting with a value for each group of players.</summary>
public sealed class ConfigUserGroupRawMeta : IPrimaryKey
{
    [JsonPropertyName("key"), Unique] public string Key { get; set; } = "";

    [JsonPropertyName("default")] public string GroupDefault { get; set; } = "";

    [JsonPropertyName("group_a")] public string GroupA { get; set; } = "";

    [JsonPropertyName("group_b")] public string GroupB { get; set; } = "";

    public object GetKey() => Key;
}
