namespace QuietPieces.Game.Pictures;

/// <summary>The pictures that have come out so far, the latest first. New are those since the player's last visit on an earlier day.</summary>
public sealed class QelGalleryDailyPicsMgr : DataBaseMgr<QelGalleryDailyPicsMgr, List<QelGalleryDailyPicModel>>
{
    private const string LastLogin = "QelGalleryDailyPicsLastLoginDateKey";
    private const string LastLastLogin = "QelGalleryDailyPicsLastLastLoginDateKey";
    private readonly List<QelGalleryDailyPicModel> _picSendDisplayList = [];
    private readonly Dictionary<string, QelGalleryDailyPicModel> _picSendDisplayDic = [];
    private PictureDays? _days;
    private string _updatedTo = "";
    private DateTime _shownDay;
    private bool _isVisited;

    public QelGalleryDailyPicsMgr()
    {
        SingletonObj.GetIns<QelFSessionMgr>()?.AddApplicationFocusChangeListener(hasFocus => Later.After(0.2f, () =>
        {
            if (hasFocus) LookAtDate(Clock.Now);
        }));
        // Midnight comes for an open window, too.
        QelEvent.Subscribe<DateTime>(TimeManager.ESecondChange_DateTime, now =>
        {
            if (now.Date != _shownDay) LookAtDate(now);
            else if (!_isVisited) MarkVisit();
        });
    }

    public PictureDays Days => _days ??= new(QelXMaster.GetRawMetas<CmsPictureSendRawMeta>(), QelFAppInfo.GetFirstLoginDateTime());

    public List<QelGalleryDailyPicModel> GetDailyPicList()
    {
        UpdateDailyPicListToDate(PictureDays.Text(Clock.Now));
        return [.. _picSendDisplayList];
    }

    public List<QelGalleryDailyPicModel> GetDailyPicListByDay(DateTime date) => GetDailyPicList().FindAll(pic => pic.UpdateDate == PictureDays.Text(date));

    public List<QelGalleryDailyPicModel> GetPicListWithNewStatus() => GetDailyPicList().FindAll(static pic => pic.IsNew);

    public List<QelGalleryDailyPicModel> GetPicListWithoutNewStatus() => GetDailyPicList().FindAll(static pic => !pic.IsNew);

    public QelGalleryDailyPicModel? GetDailyPicModel(string pictureId)
    {
        if (_picSendDisplayDic.Count == 0) GetDailyPicList();
        return _picSendDisplayDic.GetValueOrDefault(pictureId);
    }

    /// <summary>Once a day; false if that was done already.</summary>
    public bool UpdateDailyPicListToDate(string toDate)
    {
        if (toDate == _updatedTo) return false;
        _updatedTo = toDate;
        string newSince = MarkVisit();
        int limit = QelXMaster.GameConfigIntValue("picture_send_daily_number"), count = 0;
        string counted = "";
        _picSendDisplayList.Clear();
        _days = null;
        for (int i = Days.All.Count - 1; i >= 0; i--)
        {
            var (id, day) = Days.All[i];
            if (QelPictureMetaMgr.instance.GetPictureMeta(id) is not { } picture || !Days.IsOut(id, toDate)) continue;
            if (day != counted) (counted, count) = (day, 0);
            if (limit > 0 && ++count > limit) continue;
            var entry = new QelGalleryDailyPicModel(Days.IsNew(id, newSince), id, day);
            picture.New = entry.IsNew;
            _picSendDisplayList.Add(entry);
            _picSendDisplayDic[id] = entry;
        }

        return true;
    }

    private void LookAtDate(DateTime now)
    {
        // A page may have asked for the new day's pictures already; the others still have to hear of it.
        bool isAnotherDay = _shownDay != default && _shownDay != now.Date;
        _shownDay = now.Date;
        if (UpdateDailyPicListToDate(PictureDays.Text(now)) || isAnotherDay) NotifyDataChanged([.. _picSendDisplayList]);
    }

    /// <summary>The day of the last visit before today. Midnight also comes to a window that nobody sits at: today's visit begins with whoever comes back.</summary>
    private string MarkVisit()
    {
        string today = PictureDays.Text(Clock.Now), last = QelPreferences.GetString(LastLogin), lastLast = QelPreferences.GetString(LastLastLogin);
        if (lastLast.Length == 0) last = lastLast = PictureDays.Text(Clock.Now.AddDays(-1));
        _isVisited = today == last || LocalPushNativeTool.IsPlayerHere;
        if (today == last) return lastLast;
        if (!_isVisited) return last;
        QelPreferences.SetString(LastLastLogin, last);
        QelPreferences.SetString(LastLogin, today);
        return last;
    }
}
