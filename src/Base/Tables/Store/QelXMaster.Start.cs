using System.Diagnostics;

namespace QuietPieces.Base.Tables;

/// <summary>
/// The beginning: three parts say when they are ready, and each is read then. The first start after an install or an upgrade waits for them, any other takes what is there.
/// </summary>
public sealed partial class QelXMaster
{
    private const string ApplicationVersionKey = "QelXMasterApplicationVersionKey";
    private const float LongestWait = 6;
    private const float RestBeforeRequests = 3;

    /// <summary>Only for the reports of how long it took.</summary>
    private readonly Stopwatch _stopwatch = new();
    private XMasterInitializeStatus _initializeStatus;
    private SubmoduleInitStatus _configInitStatus = SubmoduleInitStatus.Unknown;
    private SubmoduleInitStatus _cmsInitStatus = SubmoduleInitStatus.Unknown;
    private SubmoduleInitStatus _abInitStatus = SubmoduleInitStatus.Unknown;
    private bool _isFirstInstall;
    private bool _isUpgradeUser;
    private Action? _initializeFinishAction;

    /// <summary>Only the first call counts. Where no step is slow, it calls back before it returns.</summary>
    public static void Initialize(Action? finished) => Instance.DoInitialize(finished);

    private static bool IsReady(SubmoduleInitStatus status) => status is SubmoduleInitStatus.SuccessNotUpdate or SubmoduleInitStatus.SuccessUpdated;

    private static void SafelyDoAction(Action action, string prefix)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_XMaster, prefix, e, null, FatalLevel.Normal);
        }
    }

    private void DoInitialize(Action? finished)
    {
        if (_initializeStatus != XMasterInitializeStatus.NotStart) return;
        _initializeStatus = XMasterInitializeStatus.During;
        _stopwatch.Start();
        _initializeFinishAction = finished;
        string last = QelPreferences.GetString(ApplicationVersionKey);
        _isFirstInstall = last.Length == 0;
        _isUpgradeUser = !_isFirstInstall && last != QelFAppInfo.GetAppVer();
        Log($"Initialize begin _isFirstInstall:{_isFirstInstall} _isUpgradeUser:{_isUpgradeUser} _dontUpdate:False");
        ReportInit();
        StartSubmodules();
        if (_isFirstInstall || _isUpgradeUser) MainThread.PostAfter(LongestWait, EndWait);
        else EndWait();
    }

    private void StartSubmodules()
    {
        SafelyDoAction(() => QelABTestManager.Instance.Init(_isFirstInstall, _isUpgradeUser, false, Heard("ab init", status => _abInitStatus = status)), "ABTestManager.init");
        QelRemoteConfigZipDownloader.DownloadRemoteCSVZip(() =>
        {
            if (ConfigUnzipUtil.UnzipRemoteConfigZipToFolder() && !_isFirstInstall && !_isUpgradeUser)
            {
                // A developer who edits a table wants to see it, and not a newer copy from a server.
                QelRemoteConfigMgr.Instance.DropDownloads();
                QelRemoteCmsMgr.Instance.DropDownloads();
            }

            SafelyDoAction(() => QelRemoteConfigMgr.Instance.Init(_isFirstInstall, _isUpgradeUser, false, Heard("config init", status => _configInitStatus = status)), "QelRemoteConfigMgr.init");
            SafelyDoAction(() => QelRemoteCmsMgr.Instance.Init(_isFirstInstall, _isUpgradeUser, false, Heard("cms init", status => _cmsInitStatus = status)), "QelRemoteCmsMgr.init");
        });
    }

    private Action<SubmoduleInitStatus> Heard(string what, Action<SubmoduleInitStatus> keep)
    {
        var began = _stopwatch.Elapsed;
        return status =>
        {
            keep(status);
            Log($"{what} {status} time: {(long)(_stopwatch.Elapsed - began).TotalMilliseconds}ms");
            SyncAll(ignoreInitStatus: false);
            OnInitializeFinished(XMasterInitializeStatus.FinishWithoutTimeout);
        };
    }

    private void EndWait()
    {
        SyncAll(ignoreInitStatus: true);
        OnInitializeFinished(XMasterInitializeStatus.FinishWithTimeout);
    }

    private void OnInitializeFinished(XMasterInitializeStatus status)
    {
        if (_configSyncStatus == SubmoduleSyncStatus.Unknown || _cmsSyncStatus == SubmoduleSyncStatus.Unknown || _abSyncStatus == SubmoduleSyncStatus.Unknown) return;
        if (_initializeStatus > XMasterInitializeStatus.During) return;
        _initializeStatus = status;
        QelPreferences.SetString(ApplicationVersionKey, QelFAppInfo.GetAppVer());
        ReportFinish();
        Log($"Initialize end: {status} totalTime: {_stopwatch.ElapsedMilliseconds}ms CfgVer: {GetConfigVersion()} CmsVer:{GetCmsVersion()}");
        _stopwatch.Stop();
        _initializeFinishAction?.Invoke();
        QelCoroutineUtil.DispatchAfter(RestBeforeRequests, static () =>
        {
            QelRemoteCmsMgr.Instance.XmInitFinished();
            QelRemoteConfigMgr.Instance.XmInitFinished();
            QelABTestManager.Instance.XmInitFinished();
        });
    }
}
