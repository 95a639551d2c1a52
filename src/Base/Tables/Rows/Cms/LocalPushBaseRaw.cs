using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>A notification that the game plans by itself. Title and text are numbers of cms_language.</summary>
public abstract class LocalPushBaseRaw : IPrimaryKey
{
    [JsonPropertyName("push_id"), Unique] public string Id { get; set; } = "";

    [JsonPropertyName("push_title")] public int Title { get; set; }

    [JsonPropertyName("push_text")] public int Text { get; set; }

    /// <summary>Empty or "0" for none.</summary>
    [JsonPropertyName("push_pic_id")] public string PicId { get; set; } = "";

    /// <summary>Its picture goes before the one above; empty or "0" for none.</summary>
    [JsonPropertyName("push_topic_id")] public string TopicId { get; set; } = "";

    public virtual object GetKey() => Id;

    public abstract string PushType();
}
