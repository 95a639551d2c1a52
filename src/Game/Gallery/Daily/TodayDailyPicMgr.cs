using SQLite;

namespace QuietPieces.Game.Gallery;

/// <summary>
/// The weeks of daily pictures, counted from the player's first launch, and whether today's was looked at. A week keeps the collection that
/// it got first. Off unless the settings want it.
/// </summary>
public sealed class TodayDailyPicMgr : DataBaseMgr<TodayDailyPicMgr>
{
    private const char UnreadSeparator = '_';
    private const string UnreadMark = "_0", ReadMark = "_1", UnreadKey = "TodayDailyPicMgrUnreadKey";
    private const string Lifetime = "lifetime", Normal = "normal";
    private readonly List<WeeklyPicViewModel> _weeklyPicVmList = [];
    private readonly List<Action> _unreadHandlerActions = [];
    private readonly SQLiteConnection _connection = QelDBUtil.GetSqLiteConnection();
    private WeeklyPicViewModel? _curWeeklyPicViewModel;
    private int _lastUpdateDay = -1;
    private UnReadStatus _unReadStatus;

    public TodayDailyPicMgr()
    {
        UpdateData();
        SingletonObj.GetIns<QelFSessionMgr>()?.AddApplicationFocusChangeListener(OnEngineFocusChanged);
        // Midnight comes for an open window, too.
        QelEvent.Subscribe<DateTime>(TimeManager.ESecondChange_DateTime, _ => OnEngineFocusChanged(true));
    }

    private enum UnReadStatus
    {
        Unknown = 0,
        Unread = 1,
        Read = 2,
    }

    private static bool Switch => QelXMaster.GameConfigBoolValue("daily_pic_switch");

    /// <summary>Once a day; true if the weeks were made anew.</summary>
    public bool UpdateData()
    {
        if (!Switch || QelFAppInfo.GetLoginDaysAbsolute() == _lastUpdateDay) return false;
        _lastUpdateDay = QelFAppInfo.GetLoginDaysAbsolute();
        var weeks = FindWeeks(out bool isNew);
        QelDBUtil.InsertOrReplaceList(weeks, _connection);
        UpdateWeeklyPicVmList(weeks);
        if (_curWeeklyPicViewModel is { } current)
        {
            const int ahead = 3;
            PreDownloadManager.Instance.AddListToQueue([.. current.PictureMetas.Skip(current.DisplayCount).Take(ahead)], false, false);
        }

        UpdateUnreadStatus(isNew);
        return true;
    }

    public void OnEngineFocusChanged(bool hasFocus)
    {
        if (hasFocus && UpdateData()) NotifyDataChanged();
    }

    /// <summary>The latest first.</summary>
    public IReadOnlyList<WeeklyPicViewModel> GetWeeklyPicViewModels() => _weeklyPicVmList;

    /// <summary>The week that has a picture for today.</summary>
    public WeeklyPicViewModel? GetTodayPictureMeta() => _curWeeklyPicViewModel;

    public bool HasUnread()
    {
        if (_unReadStatus == UnReadStatus.Unknown)
        {
            bool isUnread = QelPreferences.GetString(UnreadKey).EndsWith(UnreadMark, StringComparison.Ordinal);
            _unReadStatus = isUnread ? UnReadStatus.Unread : UnReadStatus.Read;
        }

        return _unReadStatus == UnReadStatus.Unread;
    }

    public void SetUnread() => Mark(UnReadStatus.Unread, UnreadMark);

    public void ClearUnread() => Mark(UnReadStatus.Read, ReadMark);

    public void AddUnreadHandler(Action action)
    {
        if (!_unreadHandlerActions.Contains(action)) _unreadHandlerActions.Add(action);
    }

    /// <summary>The first one counts.</summary>
    private static Dictionary<TKey, TRow> ByKey<TKey, TRow>(List<TRow> rows, Func<TRow, TKey> key) where TKey : notnull =>
        rows.DistinctBy(key).ToDictionary(key);

    private static string Text(DateTime day) => QelValueUtils.DateTimeToString(day, WeeklyPicViewModel.DateFormatter);

    /// <summary>From the first week that was released until this one. At what time of day the player began doesn't matter.</summary>
    private List<DailyPicUserMeta> FindWeeks(out bool isNew)
    {
        var stored = _connection.Table<DailyPicUserMeta>().ToDictionary(static row => row.WeekIndex);
        var lifetime = ByKey(QelXMaster.GetRawMetas<CmsDailypicLifetimeRawMeta>(), static row => row.LifeTime);
        var normal = ByKey(QelXMaster.GetRawMetas<CmsDailypicRawMeta>(), static row => row.StartDate);
        DateTime today = Clock.Now.Date, first = QelFAppInfo.GetFirstLoginDateTime().Date;
        var weeks = new List<DailyPicUserMeta>();
        isNew = false;
        for (int week = -QelXMaster.GameConfigIntValue("dailypic_released_weeks"); ; week++)
        {
            var anchor = first.AddDays(7 * week);
            // A Sunday counts to the week that begins on the next day.
            var monday = anchor.AddDays(1 - (int)anchor.DayOfWeek);
            if (monday > today) return weeks;
            if (!stored.TryGetValue(week, out var row))
            {
                string start = Text(monday), end = Text(anchor.AddDays(7 - (int)anchor.DayOfWeek));
                // There is no week 0 in the table.
                var ofLife = lifetime.GetValueOrDefault(week >= 0 ? week + 1 : week);
                BaseCmsDailypicRawMete? found = ofLife is not null ? ofLife : normal.GetValueOrDefault(start);
                if (found is null) continue;
                row = new(week, start, end, found.GetTopicId()) { DataType = ofLife is not null ? Lifetime : Normal };
                isNew = true;
            }

            weeks.Add(row);
        }
    }

    private void UpdateWeeklyPicVmList(List<DailyPicUserMeta> weeks)
    {
        _curWeeklyPicViewModel = null;
        _weeklyPicVmList.Clear();
        for (int i = weeks.Count - 1; i >= 0; i--)
        {
            if (QelXMaster.GetRawMeta<CmsTopicRawMeta>(weeks[i].TopicId) is not { } topic) continue;
            if (!QelValueUtils.IntTryParse(topic.Title, out int title)) continue;
            var week = new WeeklyPicViewModel
            {
                TopicId = weeks[i].TopicId, StartDate = weeks[i].StartDate, EndDate = weeks[i].EndDate,
                TitleStr = QelLanguage.GetTextWithId(title),
                PictureMetas = [.. topic.Content.Split('|').Select(QelPictureMetaMgr.instance.GetPictureMeta).OfType<PictureMeta>()],
            };
            int count = week.PictureMetas.Count;
            if (i == weeks.Count - 1 && QelValueUtils.StringToDateTime(week.StartDate, out var start, WeeklyPicViewModel.DateFormatter))
            {
                int days = (Clock.Now.Date - start).Days + 1;
                // The clock was set back.
                if (days <= 0) continue;
                if (count >= days) (count, _curWeeklyPicViewModel) = (days, week);
            }

            if (count < 1) continue;
            week.Reveal(count);
            _weeklyPicVmList.Add(week);
        }
    }

    /// <summary>A new picture is unread once; a look at it today is enough.</summary>
    private void UpdateUnreadStatus(bool isNew)
    {
        if (!isNew)
        {
            if (_curWeeklyPicViewModel is null) return;
            string[] parts = QelPreferences.GetString(UnreadKey).Split(UnreadSeparator);
            if (parts.Length == 2 && (!QelValueUtils.IntTryParse(parts[0], out int day) || day == _lastUpdateDay)) return;
        }

        SetUnread();
    }

    private void Mark(UnReadStatus status, string mark)
    {
        if (_unReadStatus == status) return;
        _unReadStatus = status;
        QelPreferences.SetString(UnreadKey, $"{_lastUpdateDay}{mark}");
        foreach (var handler in _unreadHandlerActions.ToArray()) handler();
    }
}
