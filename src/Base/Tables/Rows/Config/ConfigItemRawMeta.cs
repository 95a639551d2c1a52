using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_item: a thing that rewards can bring.</summary>
public sealed class ConfigItemRawMeta : IPrimaryKey
{
    [JsonPropertyName("item_id"), Unique] public string ItemId { get; set; } = "";

    [JsonPropertyName("item_name")] public string ItemName { get; set; } = "";

    /// <summary>One of the types of <see cref="ConfigItem"/>.</summary>
    [JsonPropertyName("item_type")] public int ItemType { get; set; }

    [JsonPropertyName("item_init_num")] public int ItemInitNum { get; set; }

    public object GetKey() => ItemId;
}
