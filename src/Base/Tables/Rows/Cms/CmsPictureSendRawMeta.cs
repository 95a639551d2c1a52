using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>cms_picture_send: the day on which a picture comes out.</summary>
public class CmsPictureSendRawMeta : IPrimaryKey
{
    [JsonPropertyName("picture_id"), Unique] public string ObjectId { get; set; } = "";

    /// <summary>yyyy/MM/dd.</summary>
    [JsonPropertyName("update_date")] public string UpdateDate { get; set; } = "";

    public object GetKey() => ObjectId;
}
