namespace QuietPieces.Base.Core;

/// <summary>The one place that lets go of assets which nobody holds any more.</summary>
public static class MgrUnloadAssets
{
    private const int RequestsPerUnload = 5;
    private static bool _isLock;
    private static int _preCount;

    static MgrUnloadAssets() => Statics.OnReset(() => (_isLock, _preCount) = (false, 0));

    /// <summary>False while locked.</summary>
    public static bool UnloadUnusedAssets()
    {
        if (_isLock) return false;
        UnloadUnusedAssetsImmediate();
        return true;
    }

    /// <summary>Only every sixth request does something.</summary>
    public static void PreUnloadUnusedAssets()
    {
        if (++_preCount > RequestsPerUnload && UnloadUnusedAssets()) _preCount = 0;
    }

    public static void SetLock(bool l) => _isLock = l;

    public static void UnloadUnusedAssetsImmediate()
    {
        QelLog.LogTrace("******************* UnloadUnusedAssetsImmediate ********************");
        Assets.ForgetUnused();
    }

    public static void UnloadUnusedAssetsAfterSeconds(int sec) => QelCoroutineUtil.DispatchAfter(sec, UnloadUnusedAssetsImmediate);
}
