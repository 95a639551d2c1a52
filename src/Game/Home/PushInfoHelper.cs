namespace QuietPieces.Game.Home;

/// <summary>What notifications need to know of pictures and collections.</summary>
public static class PushInfoHelper
{
    private const string NoId = "0";

    /// <summary>A click on a notification about a collection.</summary>
    public static void OnTopicPush(string topicId)
    {
        string place = "gallerytopic:" + topicId;
        if (OpenUrlRouter.LeadsSomewhere(place)) OpenUrlRouter.FollowReminder(() => OpenUrlRouter.JumpToPageDirectly(place, null));
    }

    /// <summary>Gives a planned notification its picture: its own, or the first one of its collection.</summary>
    public static void CreatePushInfo(LocalPushInfo info)
    {
        string? id = info.PicId;
        if (info.TopicId.Length > 0
            && info.TopicId != NoId) id = QelXMaster.GetRawMeta<CmsTopicRawMeta>(info.TopicId)?.Content.Split('|')[0];
        if (string.IsNullOrEmpty(id) || id == NoId || QelPictureMetaMgr.instance.GetPictureMeta(id) is not { } picture) return;
        (info.PicUrl, info.PicPath) = (picture.GetCompleteIconUrl(), picture.GetCompleteThumbnailSavePath(false));
    }
}
