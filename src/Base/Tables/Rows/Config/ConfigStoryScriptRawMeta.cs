using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_story_script: lines that are spoken one after another.</summary>
public sealed class ConfigStoryScriptRawMeta : IPrimaryKey
{
    [JsonPropertyName("script_id"), Unique] public int Id { get; set; }

    /// <summary>Numbers of the lines, with bars between.</summary>
    [JsonPropertyName("dialog_group")] public string DialogGroup { get; set; } = "";

    /// <summary>Milliseconds between lines; 0 waits for the player.</summary>
    [JsonPropertyName("autoplay_interval")] public int AutoplayInterval { get; set; }

    public object GetKey() => Id;
}
