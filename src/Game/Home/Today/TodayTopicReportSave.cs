namespace QuietPieces.Game.Home;

/// <summary>What reports say about a row of the feed.</summary>
public static class TodayTopicReportSave
{
    public static Dictionary<string, object?> GetTodayTopicExtraInfo(TodayItemMeta row, RecommendTagItemMeta? tag)
    {
        var fields = new Dictionary<string, object?>();
        RecommendBaseMeta? source = row.Topic switch
        {
            TodayJsonTopic.RECOMMEND => RecommendDailyRecMgr.Instance.GetMeta(),
            TodayJsonTopic.TAG => RecommendTagMgr.Instance.GetMeta(),
            _ => null,
        };
        if (row.Topic is TodayJsonTopic.RECOMMEND or TodayJsonTopic.TAG) (fields["strategy"], fields["created_date"]) = (source?.Strategy ?? "", source?.CreatedTime ?? "");
        if (tag is not null) fields["tag_name"] = tag.Name;
        return fields;
    }

    public static Dictionary<string, object?> ReportTodayTopicClick(TodayItemMeta row, bool showsCategory, RecommendTagItemMeta? tag)
    {
        var fields = GetTodayTopicExtraInfo(row, tag);
        ReportTodayTopicClickWithExtra(fields, showsCategory);
        return fields;
    }

    public static void ReportTodayTopicClickWithExtra(Dictionary<string, object?> fields, bool showsCategory) =>
        QelAppLogUtil.LogAppAction("topic_click", QelAppLogUtil.PLATFORM_ES, new Dictionary<string, object?>(fields) { ["to_page"] = showsCategory ? "topic" : "painting" });
}
