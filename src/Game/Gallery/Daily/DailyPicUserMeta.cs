using SQLite;

namespace QuietPieces.Game.Gallery;

/// <summary>A week that got its pictures; the choice never changes afterwards.</summary>
public sealed class DailyPicUserMeta
{
    public DailyPicUserMeta() { }

    public DailyPicUserMeta(int weekIndex, string startDate, string endDate, string topicId) =>
        (WeekIndex, StartDate, EndDate, TopicId) = (weekIndex, startDate, endDate, topicId);

    [PrimaryKey] public int WeekIndex { get; set; }

    public string StartDate { get; set; } = "";

    public string EndDate { get; set; } = "";

    public string TopicId { get; set; } = "";

    /// <summary>"lifetime" or "normal".</summary>
    public string DataType { get; set; } = "";
}
