using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_story_action: a thing of a scene that can be repaired.</summary>
public sealed class ConfigStoryActionRawMeta : IPrimaryKey
{
    [JsonPropertyName("id"), Unique] public int Id { get; set; }

    [JsonPropertyName("scene")] public int Scene { get; set; }

    /// <summary>The number of its layers in the scene's drawing.</summary>
    [JsonPropertyName("psd_id")] public int PsdId { get; set; }

    [JsonPropertyName("order")] public int Order { get; set; }

    /// <summary>What the repair costs.</summary>
    [JsonPropertyName("star_count")] public int StarCount { get; set; }

    [JsonPropertyName("text_id")] public int TextId { get; set; }

    [JsonPropertyName("related_pic_id")] public string RelatedPicId { get; set; } = "";

    /// <summary>Pieces of that picture.</summary>
    [JsonPropertyName("difficulty")] public int Difficulty { get; set; }

    [JsonPropertyName("unlock_condition")] public int UnLockCondition { get; set; }

    [JsonPropertyName("repair_animi_type")] public string RepairAnimType { get; set; } = "";

    [JsonPropertyName("action_icon")] public string ActionIcon { get; set; } = "";

    /// <summary>What must be repaired before, with bars between.</summary>
    [JsonPropertyName("pre_action")] public string PreAction { get; set; } = "";

    [JsonPropertyName("action_complete_script")] public int ActionCompleteScript { get; set; }

    public object GetKey() => Id;
}
