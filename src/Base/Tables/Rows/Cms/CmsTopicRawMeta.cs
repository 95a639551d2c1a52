/*
 * Carries the data of a topic, with one set of columns for its place on a page and another, named
 * after the story, for its use as a chapter. It does no work of its own: the bars in Content are
 * left for the reader to split, and texts left out of the source stay empty.
 */
using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>cms_topic: pictures that belong together: a row of the Today page, or a chapter of a story.</summary>
public sealed class CmsTopicRawMeta : IPrimaryKey
{
    /// <summary>
    /// The database's primary key and the value that GetKey returns, so both must stay on the same
    /// property.
    /// </summary>
    [JsonPropertyName("topic_id"), PrimaryKey] public string Id { get; set; } = "";

    [JsonPropertyName("description")] public string Description { get; set; } = "";

    /// <summary>
    /// Read through a converter of its own, unlike StoryStatus, which takes the serializer's normal
    /// number handling.
    /// </summary>
    [JsonPropertyName("type"), JsonConverter(typeof(IntJsonConverter))] public int Type { get; set; }

    [JsonPropertyName("column_name")] public string ColumnName { get; set; } = "";

    [JsonPropertyName("title")] public string Title { get; set; } = "";

    /// <summary>Ids of its pictures, with bars between.</summary>
    [JsonPropertyName("content")] public string Content { get; set; } = "";

    [JsonPropertyName("background_image")] public string BGImage { get; set; } = "";

    [JsonPropertyName("column_image")] public string TopicImage { get; set; } = "";

    [JsonPropertyName("story_cover")] public string StoryCover { get; set; } = "";

    [JsonPropertyName("story_banner")] public string StoryBanner { get; set; } = "";

    [JsonPropertyName("story_background_color")] public string StoryBackgroundColor { get; set; } = "";

    [JsonPropertyName("story_background_image")] public string StoryBackgroundImage { get; set; } = "";

    /// <summary>0 when the story has ended.</summary>
    [JsonPropertyName("story_status")] public int StoryStatus { get; set; }

    [JsonPropertyName("story_thumb_default")] public string StoryThumbDefault { get; set; } = "";

    [JsonPropertyName("story_title_image")] public string StoryTitleImage { get; set; } = "";

    public object GetKey() => Id;
}
