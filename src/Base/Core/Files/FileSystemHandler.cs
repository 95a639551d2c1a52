namespace QuietPieces.Base.Core;

/// <summary>Looks at the free space when something could not be written, and tells the player when it runs out.</summary>
public static class FileSystemHandler
{
    private const int DefaultLimitMb = 100;
    private const int HighestLimitMb = 500;

    /// <summary>Every move that can't be kept would say so again.</summary>
    private const double SecondsBetween = 300;
    private static double? _toldAt;

    static FileSystemHandler() => Statics.OnReset(static () => _toldAt = null);

    public static void OnDataStorageFailed(Exception e)
    {
        if (e is IOException) Loom.QueueOnMainThread(CheckDiskFullOnMainThread);
    }

    /// <summary>For the engine's log entries of every thread.</summary>
    public static void OnEngineHandleExceptionThreaded(LogEntry entry)
    {
        if (entry.Kind == LogKind.Exception && entry.Text.Contains("disk full", StringComparison.OrdinalIgnoreCase)) Loom.QueueOnMainThread(CheckDiskFullOnMainThread);
    }

    public static void CheckDiskFullOnMainThread()
    {
        if (Clock.Real - _toldAt < SecondsBetween || !IsDiskFull()) return;
        _toldAt = Clock.Real;
        MgrUI.instance.Push<PopupAlertTip>(null, new PopupAlertTipModel(
            PageSourceType.DiskTipAlert,
            QelLanguage.GetTextWithId(103008, "Not enough space"),
            QelLanguage.GetTextWithId(103009, "Your disk is full, so the game can't keep what you do. Please free some space and try again."),
            QelLanguage.GetTextWithId(103010, "OK"),
            occasion: PopupOccasion.Cold));
    }

    /// <summary>An unknown space is enough.</summary>
    internal static bool IsDiskFull()
    {
        int limit = QelXMaster.GameConfigIntValue("disk_full_limit", DefaultLimitMb);
        if (limit is < 1 or > HighestLimitMb) limit = DefaultLimitMb;
        long free = Platform.Shell.FreeDiskMb;
        QelLog.LogTrace($"availableSpace : {free}MB");
        return free >= 0 && free < limit;
    }
}
