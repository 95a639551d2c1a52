using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_quest: a daily quest.</summary>
public sealed class ConfigQuestRawMeta : IPrimaryKey
{
    [JsonPropertyName("quest_id"), Unique] public int Id { get; set; }

    [JsonPropertyName("login_day")] public int LoginDay { get; set; }

    [JsonPropertyName("quest_type")] public string QuestType { get; set; } = "";

    /// <summary>What is counted; 1004 are finished pictures.</summary>
    [JsonPropertyName("cond_id")] public int CondId { get; set; }

    /// <summary>Numbers with bars between: how many, and 1 where the reward costs an advert.</summary>
    [JsonPropertyName("param_1")] public string ParamOne { get; set; } = "";

    [JsonPropertyName("language_id")] public int LanguageId { get; set; }

    [JsonPropertyName("drop_id")] public string DropIds { get; set; } = "";

    /// <summary>0 is closed.</summary>
    [JsonPropertyName("quest_switch")] public int QuestSwitch { get; set; }

    public object GetKey() => Id;
}
