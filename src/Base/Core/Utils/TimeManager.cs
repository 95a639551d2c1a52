namespace QuietPieces.Base.Core;

/// <summary>Ticks once a second, and tells when a new day has begun: once per local day, also across restarts.</summary>
public sealed class TimeManager : Singleton<TimeManager>
{
    public const string ESecondChange_DateTime = "TimeManager.ESecondChange_DateTime";
    private const string LastRefreshDay = "TimeManager_LastRefreshDay";
    private readonly ShareEvent<int> _dayChange = ShareEvent.BuildEvent<int>("TimeManager.DayChange");
    private bool _isRunning;
    private int _dayChangeStickyValue = -1;

    public TimeManager() => SingletonObj.GetIns<QelFSessionMgr>()?.AddApplicationFocusChangeListener(EngineFocusChange);

    public int LastDay { get; private set; }

    /// <summary>Days since 1970 by the local calendar.</summary>
    public static int GetCurrentDay() => (int)(QelFTimeUtils.GetCurrentTimestamp() / QelFTimeUtils.OneDay);

    /// <summary>A sticky listener may come late and then hears of today at once.</summary>
    public void Register(Action<int> callback, bool sticky = false)
    {
        if (_isRunning && !sticky) throw new InvalidOperationException(" Register call back before TimeManager.Run() or use sticky flag");
        _dayChange.Subscribe(callback);
        if (sticky && _dayChangeStickyValue > 0) callback(_dayChangeStickyValue);
    }

    public void Run()
    {
        if (_isRunning) return;
        _isRunning = true;
        Tick();
    }

    public void Refresh()
    {
        LastDay = QelPreferences.GetInt(LastRefreshDay, -1);
        QelEvent.Raise(ESecondChange_DateTime, Clock.Now);
        int currentDay = GetCurrentDay();
        if (currentDay > LastDay) OnDayChange(currentDay);
    }

    public void OnDayChange(int currentDay)
    {
        _dayChange.Raise(currentDay);
        _dayChangeStickyValue = currentDay;
        QelPreferences.SetInt(LastRefreshDay, currentDay);
    }

    private void Tick()
    {
        Refresh();
        QelCoroutineUtil.DispatchAfter(1, Tick);
    }

    private void EngineFocusChange(bool hasFocus)
    {
        if (hasFocus) Refresh();
    }
}
