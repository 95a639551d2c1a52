/*
 * A plain row that ties a drop's id to one item and two bounds for its number; the id is the key,
 * and Unique keeps it to one row.
 */
using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_drop: what a reward may bring.</summary>
public sealed class ConfigDropRawMeta : IPrimaryKey
{
    [JsonPropertyName("drop_id"), Unique] public string DropId { get; set; } = "";

    [JsonPropertyName("drop_item")] public string DropItem { get; set; } = "";

    [JsonPropertyName("drop_num_min")] public int DropNumMin { get; set; }

    [JsonPropertyName("drop_num_max")] public int DropNumMax { get; set; }

    public object GetKey() => DropId;
}
