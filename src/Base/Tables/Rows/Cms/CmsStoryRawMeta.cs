using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>cms_story: a book of picture stories. Its texts are numbers of cms_language.</summary>
public sealed class CmsStoryRawMeta : IPrimaryKey
{
    [JsonPropertyName("story_id"), Unique] public string StoryId { get; set; } = "";

    [JsonPropertyName("story_title")] public string StoryTitle { get; set; } = "";

    [JsonPropertyName("story_des")] public string StoryDes { get; set; } = "";

    [JsonPropertyName("cover_image")] public string CoverImage { get; set; } = "";

    [JsonPropertyName("cover_btn_color")] public string CoverBtnColor { get; set; } = "";

    [JsonPropertyName("cover_bg_color")] public string CoverBgColor { get; set; } = "";

    /// <summary>Its chapters in their order, with bars between.</summary>
    [JsonPropertyName("topic_id_list")] public string TopicIdList { get; set; } = "";

    [JsonPropertyName("bgm")] public string Bgm { get; set; } = "";

    public object GetKey() => StoryId;
}
