using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>cms_story_content: the texts to one picture of a story, as numbers of cms_language.</summary>
public sealed class CmsStoryContentRawMeta : IPrimaryKey
{
    [JsonPropertyName("pic_id"), Unique] public string PicId { get; set; } = "";

    [JsonPropertyName("title_id")] public string TitleId { get; set; } = "";

    [JsonPropertyName("intro_id")] public string IntroId { get; set; } = "";

    [JsonPropertyName("text_id")] public string TextId { get; set; } = "";

    public object GetKey() => PicId;
}
