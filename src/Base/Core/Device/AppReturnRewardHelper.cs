namespace QuietPieces.Base.Core;

/// <summary>Reports how long the player was away.</summary>
public sealed class AppReturnRewardHelper : Singleton<AppReturnRewardHelper>
{
    private long _warmStartFlagTime;

    public void Init()
    {
        QelLifecycleManager.Instance.AddApplicationToForegroundOnCurrentThreadAction(_ => LogEvent());
        QelLifecycleManager.Instance.AddApplicationToBackgroundOnCurrentThreadAction(_ => _warmStartFlagTime = QelFTimeUtils.GetCurrentTimestamp());
    }

    private void LogEvent()
    {
        // A return without a leave has no length.
        if (_warmStartFlagTime == 0) return;
        QelAppLogUtil.LogAppAction("app_return", QelAppLogUtil.PLATFORM_ES, new Dictionary<string, object?>
        {
            ["follow_time"] = QelFTimeUtils.TimeInterval(_warmStartFlagTime, TimeUnit.Second),
        });
    }
}
