namespace QuietPieces.Base.Core;

/// <summary>The one place that lets go of assets that are held no more.</summary>
public static class MgrUnloadAssets
{
    private const int RequestsPerUnload = 5;
    private static int _locks;
    private static int _preCount;

    static MgrUnloadAssets() => Statics.OnReset(() => (_locks, _preCount) = (0, 0));

    /// <summary>False while locked.</summary>
    public static bool UnloadUnusedAssets()
    {
        if (_locks > 0) return false;
        UnloadUnusedAssetsImmediate();
        return true;
    }

    /// <summary>Only every sixth request does something.</summary>
    public static void PreUnloadUnusedAssets()
    {
        if (++_preCount > RequestsPerUnload && UnloadUnusedAssets()) _preCount = 0;
    }

    /// <summary>Counts: who opens a lock opens only his own.</summary>
    public static void SetLock(bool l) => _locks = Math.Max(0, _locks + (l ? 1 : -1));

    public static void UnloadUnusedAssetsImmediate()
    {
        QelLog.LogTrace("******************* UnloadUnusedAssetsImmediate ********************");
        Assets.ForgetUnused();
    }

    public static void UnloadUnusedAssetsAfterSeconds(int sec) => QelCoroutineUtil.DispatchAfter(sec, UnloadUnusedAssetsImmediate);
}
