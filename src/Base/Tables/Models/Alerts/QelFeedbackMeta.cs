namespace QuietPieces.Base.Tables;

public enum QelFeedbackSource
{
    Settings,
    RateAlert,
    PaintExit,
}

/// <summary>The page where players say what they think: what is offered, and what was chosen.</summary>
public sealed class QelFeedbackMeta(
    PageSourceType pageSourceType,
    QelFeedbackSource source,
    int starCount = 0,
    string? picId = null,
    PopupOccasion occasion = PopupOccasion.Other,
    bool isNowShow = false) : BaseAlertModel(pageSourceType, occasion, isNowShow)
{
    /// <summary>"Something else" stands last.</summary>
    private const int OtherTopic = 106012;

    /// <summary>In table order.</summary>
    public List<ConfigFeedbackRawMeta> TopicTitles { get; } =
        QelXMaster.GetRawMetas<ConfigFeedbackRawMeta>().FindAll(row => row.GetShowSwitch() && row.Type == (source == QelFeedbackSource.PaintExit ? "picture" : "feedback"));

    /// <summary>In the order of the player's choice.</summary>
    public List<ConfigFeedbackRawMeta> ReportList { get; } = [];

    public QelFeedbackSource Source => source;

    /// <summary>Given just before.</summary>
    public int StarCount => starCount;

    public string? PicId => picId;

    /// <summary>Shuffled, so that none is always the first.</summary>
    public List<ConfigFeedbackRawMeta> GetTopicTitles()
    {
        var topics = TopicTitles.ToArray();
        Dice.Random.Shuffle(topics);
        int other = Array.FindIndex(topics, static topic => topic.Id == OtherTopic);
        if (other >= 0) (topics[other], topics[^1]) = (topics[^1], topics[other]);
        return [.. topics];
    }

    public List<ConfigFeedbackRawMeta> GetMetas() => [.. ReportList];

    public int GetFeedbackItemMetaCount() => ReportList.Count;

    public void AddQelFeedbackItemMeta(ConfigFeedbackRawMeta meta) => ReportList.Add(meta);

    public void RemoveQelFeedbackItemMeta(ConfigFeedbackRawMeta meta) => ReportList.Remove(meta);

    public string GetSourceString() => source switch
    {
        QelFeedbackSource.Settings => "setting",
        QelFeedbackSource.RateAlert => "rate_alert",
        QelFeedbackSource.PaintExit => "picture",
        _ => "",
    };
}
