using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_feedback: something that a player may want to say. Its number is that of its text, too.</summary>
public sealed class ConfigFeedbackRawMeta : IPrimaryKey
{
    private const string On = "T";

    [JsonPropertyName("id"), Unique] public int Id { get; set; }

    [JsonPropertyName("switch")] public string Switch { get; set; } = "";

    [JsonPropertyName("addition_switch")] public string AdditionSwitch { get; set; } = "";

    /// <summary>"feedback", or "picture" for what is said about one.</summary>
    [JsonPropertyName("type")] public string Type { get; set; } = "";

    public string GetTitle() => QelLanguage.GetTextWithId(Id);

    public bool GetShowSwitch() => Switch == On;

    public bool GetAdditionSwitch() => AdditionSwitch == On;

    public string GetFeedbackType() => Type;

    public object GetKey() => Id;
}
