using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>cms_picture_value_test: pictures whose renditions are being compared.</summary>
public sealed class CmsPictureValueTestRawMeta : IPrimaryKey
{
    [JsonPropertyName("test_pic_id"), Unique] public string PicId { get; set; } = "";

    /// <summary>Folders to draw from, with bars between.</summary>
    [JsonPropertyName("related_dir")] public string RelatedDir { get; set; } = "";

    public object GetKey() => PicId;
}
