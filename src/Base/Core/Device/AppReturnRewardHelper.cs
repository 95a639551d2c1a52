namespace QuietPieces.Base.Core;

/// <summary>Reports how long the player was away. Local time won't do: a laptop travels, and some nights have an hour more.</summary>
public sealed class AppReturnRewardHelper : Singleton<AppReturnRewardHelper>
{
    private long _warmStartFlagTime;

    public void Init()
    {
        QelLifecycleManager.Instance.AddApplicationToForegroundOnCurrentThreadAction(_ => LogEvent());
        QelLifecycleManager.Instance.AddApplicationToBackgroundOnCurrentThreadAction(_ => _warmStartFlagTime = QelFTimeUtils.GetUtcNowTimeStamp());
    }

    private void LogEvent()
    {
        // A return without a leave has no length.
        if (_warmStartFlagTime == 0) return;
        QelAppLogUtil.LogAppAction("app_return", QelAppLogUtil.PLATFORM_ES, new Dictionary<string, object?>
        {
            ["follow_time"] = QelFTimeUtils.TimeInterval(_warmStartFlagTime, QelFTimeUtils.GetUtcNowTimeStamp(), TimeUnit.Second),
        });
    }
}
