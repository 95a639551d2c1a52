namespace QuietPieces.Base.Downloads;

/// <summary>Hears the system's cry for memory and passes it on to those who can let go of something.</summary>
public static class MgrLowMemory
{
    private const long ShortestPause = 5000;
    private static Action? _onLowMemory;
    private static long _timestampOnTrigger;

    static MgrLowMemory() => Statics.OnReset(() => (_onLowMemory, _timestampOnTrigger) = (null, 0));

    public static void Init() => Platform.Shell.LowMemory += OnLowMemory;

    public static void AddLowMemoryCallback(Action callback) => _onLowMemory += callback;

    private static void OnLowMemory()
    {
        long now = QelFTimeUtils.GetCurrentTimestamp();
        if (Math.Abs(now - _timestampOnTrigger) < ShortestPause) return;
        _timestampOnTrigger = now;
        QelAppLogUtil.LogAppAction("device_low_memory", QelAppLogUtil.PLATFORM_ES);
        try
        {
            _onLowMemory?.Invoke();
        }
        catch (Exception e)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Start, "low memory callback error", e, null, FatalLevel.Normal);
        }

        if (QelXMaster.GameConfigBoolValue("low_memory_gc_switch")) MgrUnloadAssets.UnloadUnusedAssetsImmediate();
    }
}

/// <summary>Marks the places where a lot of memory goes or comes. Nothing has to be done there.</summary>
public static class QelGCUtil
{
    public static void TriggerForceGC() { }

    public static void RequestLargeMemory() { }
}
