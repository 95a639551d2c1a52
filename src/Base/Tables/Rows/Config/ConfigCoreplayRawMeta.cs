using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_coreplay: which kinds of pictures are on.</summary>
public sealed class ConfigCoreplayRawMeta : IPrimaryKey
{
    [JsonPropertyName("type_id"), Unique] public int TypeId { get; set; }

    /// <summary>Only 1 is on.</summary>
    [JsonPropertyName("switch")] public int Switch { get; set; }

    public object GetKey() => TypeId;
}
