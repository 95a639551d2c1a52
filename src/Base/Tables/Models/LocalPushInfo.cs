namespace QuietPieces.Base.Tables;

/// <summary>A planned notification.</summary>
public sealed class LocalPushInfo
{
    internal const string StoryContent = "2";

    public string Title { get; set; } = "";

    public string Body { get; set; } = "";

    public string PushId { get; set; } = "";

    public string PushType { get; set; } = "";

    /// <summary>The day, a blank, and the time of day.</summary>
    public string PushFullTime { get; set; } = "";

    public string PicId { get; set; } = "";

    public string PicUrl { get; set; } = "";

    public string PicPath { get; set; } = "";

    public int PushIndex { get; set; }

    public string TopicId { get; set; } = "";

    public string ContentType { get; set; } = "";

    /// <summary>The listener of its event fills in the picture, inside this call.</summary>
    public static LocalPushInfo CreatePushInfo(LocalPushBaseRaw baseRaw, int index, string pushDate, string pushTime, string? picId = null, string? contentType = null)
    {
        var info = new LocalPushInfo
        {
            Title = QelLanguage.GetTextWithId(baseRaw.Title),
            Body = QelLanguage.GetTextWithId(baseRaw.Text),
            PushId = baseRaw.Id,
            PushIndex = index,
            PushType = baseRaw.PushType(),
            PushFullTime = $"{pushDate} {pushTime}",
            PicId = picId ?? baseRaw.PicId,
            TopicId = baseRaw.TopicId,
            ContentType = contentType ?? "",
        };
        QelEvent.Raise(contentType == StoryContent ? "E_AddNewPushInfo" : "E_NewNormalPushInfoEdit", info);
        return info;
    }
}
