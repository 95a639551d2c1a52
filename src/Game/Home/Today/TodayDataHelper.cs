namespace QuietPieces.Game.Home;

/// <summary>One source of pictures for the daily picks. Made anew for every list, and used up by asking.</summary>
internal sealed class TodayDataHelper
{
    public const string PreDownloadCurrent = "TodayDataHelperPreDownload_cur";
    public const string PreDownloadNext = "TodayDataHelperPreDownload_next";
    private readonly Queue<PictureMeta> _pictures = [];
    private readonly Dictionary<int, PictureMeta>? _fixed;
    private readonly int _from;

    private TodayDataHelper(string type, IEnumerable<PictureMeta?> pictures, int from = 0)
    {
        (ItemType, _from) = (type, from);
        foreach (var picture in pictures)
        {
            if (picture is not null) _pictures.Enqueue(picture);
        }
    }

    private TodayDataHelper(string type, Dictionary<int, PictureMeta>? places) => (ItemType, _fixed) = (type, places ?? []);

    /// <summary>As in the setting that names the sources.</summary>
    public string ItemType { get; }

    /// <summary>Of the week's picture.</summary>
    public string TopicId { get; private init; } = "";

    /// <summary>Null, and a report, for a name that isn't a source.</summary>
    public static TodayDataHelper? Create(string name)
    {
        switch (name)
        {
            case RecItemExtraMsg.ConfigPic:
                int from = Math.Max(0, QelXMaster.GameConfigIntValue("dailyrec_insert_pic_position", 1) - 1);
                return new TodayDataHelper(name, QelFAppInfo.IsFirstDay() ? Valid(QelXMaster.GameConfigStringArrayValue("dailyrec_insert_pic").Where(static id => id.Length > 1)) : [], from);
            case RecItemExtraMsg.PreDownload:
                return new TodayDataHelper(name, Valid(QelPreferences.GetString(PreDownloadCurrent).Split('|').Where(static id => id.Length > 1)));
            case RecItemExtraMsg.PictureSend:
                return new TodayDataHelper(name, Valid(QelGalleryDailyPicsMgr.Instance.GetPicListWithNewStatus().Select(static pic => pic.ObjectId)));
            case RecItemExtraMsg.DailyPic:
                var week = TodayDailyPicMgr.Instance.GetTodayPictureMeta();
                return new TodayDataHelper(name, [week?.PictureMetas.ElementAtOrDefault(week.DisplayCount - 1)]) { TopicId = week?.TopicId ?? "" };
            case RecItemExtraMsg.DailyRec:
                var ids = RecommendDailyRecMgr.Instance.GetMeta()?.ObjectIdList ?? [];
                // Its head is being fetched for later.
                return new TodayDataHelper(name, Valid(ids.Skip(TodayDataMgr.GetDailyRecPreloadCount())).Take(QelXMaster.GameConfigIntValue("today_dailyrec_count", 60)));
            case RecItemExtraMsg.BonusPic:
                return new TodayDataHelper(name, Enumerable.Reverse(BonusBaseControl.Instance.GetDailyReceivedBonusPicMetas()));
            case RecItemExtraMsg.DailyRecLocal:
                return new TodayDataHelper(name, Valid(RecommendDailyLocalMgr.Instance.GetTodayRealMeta()?.ObjectIdList() ?? []));
            case RecItemExtraMsg.StoryPic:
                var stories = StoryModelControl.Instance;
                var open = stories.CheckIsShowTodayPic() ? stories.GetAllLatestUnlockItemList() : null;
                return new TodayDataHelper(name, open?.Where(static page => !page.IsFinished()).Select(static page => page.PictureMeta) ?? []);
            case RecItemExtraMsg.ValueTest:
                return new TodayDataHelper(name, PictureValueTest.Instances.GetPictureValueTestMetas());
            case RecItemExtraMsg.InProgress:
                int least = QelXMaster.GameConfigIntValue("unfinish_pic_miniprogress");
                return new TodayDataHelper(name, MyArtManager.instance.GetAllPictureMetas().Where(p => p.IsPainted && !p.IsPictureFinished && p.GetProgress() >= least).Take(1));
            default:
                QelLog.LogFatal(QelErrorDomain.HandledException, "TodayDataMgr error_priority " + name, FatalLevel.Normal);
                return null;
        }
    }

    /// <summary>A picture for this place in the list, or null.</summary>
    public PictureMeta? GetPictureMeta(int position)
    {
        if (_fixed is not null) return _fixed.GetValueOrDefault(position);
        return position >= _from && _pictures.Count > 0 ? _pictures.Dequeue() : null;
    }

    /// <summary>The head of each recommendation is fetched in the background, and shown when the next one has come.</summary>
    public static void UpdatePreLoadData(List<string> ids)
    {
        LocalPushHandler.AddType4Notification(ids);
        int count = TodayDataMgr.GetDailyRecPreloadCount();
        if (ids.Count < count) return;
        var head = ids.Take(count).ToList();
        QelPreferences.SetString(PreDownloadCurrent, QelPreferences.GetString(PreDownloadNext));
        QelPreferences.SetString(PreDownloadNext, string.Join('|', head));
        var pictures = head.Where(static id => id.Length > 1).Select(QelPictureMetaMgr.instance.GetPictureMeta).OfType<PictureMeta>();
        PreDownloadManager.Instance.AddListToQueue([.. pictures], false, false);
    }

    private static IEnumerable<PictureMeta> Valid(IEnumerable<string> ids) =>
        ids.Select(QelPictureMetaMgr.instance.GetPictureMeta).OfType<PictureMeta>().Where(static p => !p.IsFinishedBeforeToday);
}
