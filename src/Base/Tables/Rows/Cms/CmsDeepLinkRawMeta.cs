/*
 * Maps an ad set to a picture. The picture's id is a number here, whereas CmsPictureRawMeta keeps
 * its ObjectId as text.
 */
using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>cms_deep_link: the picture that belongs to an advertisement.</summary>
public sealed class CmsDeepLinkRawMeta : IPrimaryKey
{
    [JsonPropertyName("adset_id"), Unique] public string AdSetId { get; set; } = "";

    [JsonPropertyName("picture_id")] public int PictureId { get; set; }

    public int GetPictureId() => PictureId;

    public object GetKey() => AdSetId;
}
