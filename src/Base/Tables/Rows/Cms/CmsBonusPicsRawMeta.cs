/*
 * Links the id of a winnable picture's row to the picture itself, with the row's own id as key.
 */
using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>cms_bonus_pics: a picture that can be won.</summary>
public sealed class CmsBonusPicsRawMeta : IPrimaryKey
{
    [JsonPropertyName("id"), Unique] public string Id { get; set; } = "";

    [JsonPropertyName("pic_id")] public string PicId { get; set; } = "";

    public object GetKey() => Id;
}
