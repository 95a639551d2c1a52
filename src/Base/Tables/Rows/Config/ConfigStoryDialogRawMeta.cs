/*
 * Holds one line of a conversation: its avatar and side, its title and text, and whether it can be
 * skipped. Title and text are numbers, so the words have to be looked up elsewhere. The key is the
 * line's id; Order has no part in it.
 */
using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_story_dialog: one spoken line.</summary>
public sealed class ConfigStoryDialogRawMeta : IPrimaryKey
{
    [JsonPropertyName("dialog_id"), Unique] public int Id { get; set; }

    [JsonPropertyName("dialog_order")] public int Order { get; set; }

    [JsonPropertyName("dialog_avatar")] public string Avatar { get; set; } = "";

    /// <summary>"right"; all else is left.</summary>
    [JsonPropertyName("avatar_position")] public string Position { get; set; } = "";

    [JsonPropertyName("dialog_title")] public int Title { get; set; }

    [JsonPropertyName("dialog_text")] public int Text { get; set; }

    [JsonPropertyName("dialog_skip_switch")] public int SkipSwitch { get; set; }

    public object GetKey() => Id;
}
