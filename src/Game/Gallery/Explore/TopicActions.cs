using System.Globalization;

namespace QuietPieces.Game.Gallery;

/// <summary>Opens a collection.</summary>
public static class TopicActions
{
    /// <summary>Null for an id that no collection has.</summary>
    public static TodayItemMeta? Find(string topicId, int weight = 0) =>
        QelXMaster.GetRawMeta<CmsTopicRawMeta>(topicId) is { } row ? Create(row, weight) : null;

    /// <summary>With the pictures that have come out: a collection grows.</summary>
    public static TodayItemMeta Create(CmsTopicRawMeta row, int weight)
    {
        var topic = TodayItemMeta.Create(row, Clock.Now.ToString(TodayItemMeta.DateFormatString, CultureInfo.InvariantCulture), TodayJsonTopic.TODAY, weight);
        topic.SetPicIds([.. row.Content.Split('|').Where(static id => QelGalleryDailyPicsMgr.Instance.Days.IsOut(id, Clock.Now))]);
        return topic;
    }

    /// <summary>A new day may have brought one of its pictures.</summary>
    public static TodayItemMeta OfToday(TodayItemMeta topic) => Find(topic.TopicId) ?? topic;

    /// <summary>For reports: the collection, and the gallery's row that led to it.</summary>
    public static Dictionary<string, object?> Fields(TodayItemMeta topic, string columnId)
    {
        var fields = new Dictionary<string, object?> { ["topic_id"] = topic.TopicId };
        if (columnId.Length > 0) fields["column_id"] = columnId;
        return fields;
    }

    public static void JumpToTopic(TodayItemMeta topic, string columnId, Action? finish)
    {
        string savePath = TodayItemMeta.GetLocalPath(topic.TopicUrl);
        var top = CategoryDetailSlideTopModel.Create(topic.GetTodayText(), topic.GetTitleText(), topic.GetTopicAddress(), savePath, topic);
        var source = new ItemSource(PageSourceType.GalleryTopic, Fields(topic, columnId));
        MgrUI.instance.Push<CategoryDetailSlide>(
            finish, new CategoryDetailSlideModel(CategoryDetailModelBase.CreateCategorySlideID(topic), source, top,
            [CategorySortRule.GetDefaultRule()], _ => OfToday(topic).GetDisplayPics()));
    }
}
