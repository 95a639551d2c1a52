namespace QuietPieces.Game.Props;

/// <summary>One kind of offer that can float by.</summary>
public sealed record FloatPropShowModel(PropType PropType, RewardAdType RewardAdType, string MotionName)
{
    private const string CountKey = "FloatPropRewardModel_DayLimitKey_", DateKey = "FloatPropRewardModel_DayLimitDateKey_";

    /// <summary>The same day by the calendar. Counted from the first evening it stands still where a wrong clock lies before that evening.</summary>
    private const string CalendarKey = "FloatPropRewardModel_DayLimitCalendarKey_";

    /// <summary>For reports, and for errors.</summary>
    public string DefaultValue { get; init; } = "";

    public string PropLogType { get; init; } = "";

    /// <summary>Of several that are possible, one comes by chance.</summary>
    public int Weight { get; init; } = 100;

    /// <summary>Below 0: as often as you like.</summary>
    public int DayLimit { get; init; } = -1;

    public int AcquireTools { get; init; }

    /// <summary>Seconds.</summary>
    public int DisappearTime { get; init; } = 30;

    /// <summary>1 to 4: above left, above right, and both a little lower.</summary>
    public int Pos { get; init; } = 1;

    /// <summary>Percent of the picture that can be clicked.</summary>
    public int ClickScale { get; init; } = 100;

    /// <summary>What costs nothing isn't offered.</summary>
    public bool Free { get; init; } = PropCountUpdaterManager.Instance.GetPropFreeStatus(PropType);

    private int Today => TimeManager.IsNewDay(QelPreferences.GetInt(CalendarKey + PropType, CountedDay)) ? 0 : QelPreferences.GetInt(CountKey + PropType);

    /// <summary>What an older version wrote, by the calendar.</summary>
    private int CountedDay => (QelFAppInfo.GetFirstLoginDateTime().Date - DateTime.UnixEpoch).Days + QelPreferences.GetInt(DateKey + PropType) - 1;

    public bool CanShow() => DayLimit < 0 || Today < DayLimit;

    public void RecordShow()
    {
        QelPreferences.SetInt(CountKey + PropType, Today + 1);
        QelPreferences.SetInt(DateKey + PropType, QelFAppInfo.GetLoginDaysAbsolute());
        QelPreferences.SetInt(CalendarKey + PropType, TimeManager.GetCurrentDay());
    }
}
