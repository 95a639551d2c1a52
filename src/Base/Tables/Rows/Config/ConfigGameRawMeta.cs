/*
 * A plain pair of key and text; the value stays text, so a reader has to parse numbers and
 * switches itself.
 */
using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_game: one setting.</summary>
public sealed class ConfigGameRawMeta : IPrimaryKey
{
    [JsonPropertyName("key"), Unique] public string Key { get; set; } = "";

    [JsonPropertyName("value")] public string Value { get; set; } = "";

    public object GetKey() => Key;
}
