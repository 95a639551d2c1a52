using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_coreplay: which kinds of pictures are on.</summary>
public sealed class ConfigCoreplayRawMeta : IPrimaryKey
{
    [JsonPropertyName("type_id"), Unique] public int TypeId { get; set; }

    /// <summary>1 switches this kind of play on; anything else leaves it off.</summary>
    [JsonPropertyName("switch")] public int Switch { get; set; }

    public object GetKey() => TypeId;
}
