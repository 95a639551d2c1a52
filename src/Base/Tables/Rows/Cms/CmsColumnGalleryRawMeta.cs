using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>cms_column_gallery: a row of topics in the gallery.</summary>
public sealed class CmsColumnGalleryRawMeta : IPrimaryKey
{
    [JsonPropertyName("column_id"), Unique] public string Id { get; set; } = "";

    [JsonPropertyName("description")] public string Description { get; set; } = "";

    [JsonPropertyName("column_title")] public string Title { get; set; } = "";

    [JsonPropertyName("column_background")] public string BackGroundUrl { get; set; } = "";

    [JsonPropertyName("column_des_id")] public int DesId { get; set; }

    /// <summary>Ids of its collections, with bars between.</summary>
    [JsonPropertyName("topic_id_list")] public string TopicIdListString { get; set; } = "";

    [JsonPropertyName("column_ui_type")] public int UiType { get; set; }

    /// <summary>The smallest stands first.</summary>
    [JsonPropertyName("weight")] public int Weight { get; set; }

    public object GetKey() => Id;
}
