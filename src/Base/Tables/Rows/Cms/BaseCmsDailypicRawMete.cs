using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>The topic of a week's daily pictures, in four versions.</summary>
public abstract class BaseCmsDailypicRawMete : IPrimaryKey
{
    [Unique] public string WeekId { get; set; } = "";

    public string TopicId1 { get; set; } = "";

    public string TopicId2 { get; set; } = "";

    public string TopicId3 { get; set; } = "";

    public string TopicId4 { get; set; } = "";

    /// <summary>Of the version that the settings choose.</summary>
    public string GetTopicId() => QelXMaster.GameConfigStringValue("daily_topicid", nameof(TopicId1)) switch
    {
        nameof(TopicId2) => TopicId2,
        nameof(TopicId3) => TopicId3,
        nameof(TopicId4) => TopicId4,
        _ => TopicId1,
    };

    public virtual object GetKey() => WeekId;
}
