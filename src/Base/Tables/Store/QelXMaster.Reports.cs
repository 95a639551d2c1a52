namespace QuietPieces.Base.Tables;

/// <summary>What is reported about the beginning.</summary>
public sealed partial class QelXMaster
{
    /// <summary>To the nearest step; times are compared over many players, and exact ones would only be noise.</summary>
    internal static long Rounded(long milliseconds, int step) => (milliseconds + (step / 2)) / step * step;

    private string StartType => _isFirstInstall ? "first" : _isUpgradeUser ? "update" : "not_first";

    private void ReportInit() => QelAppLogUtil.LogAppAction("xmaster_init", QelAppLogUtil.PLATFORM_ES, new Dictionary<string, object?> { ["xmaster_start_type"] = StartType });

    private void ReportFinish()
    {
        (_abTime, _configTime, _cmsTime) = (Rounded(_abTime, 50), Rounded(_configTime, 50), Rounded(_cmsTime, 50));
        long total = Rounded(_stopwatch.ElapsedMilliseconds, 200);
        QelAppLogUtil.LogAppAction("xmaster_finish", QelAppLogUtil.PLATFORM_ES, new Dictionary<string, object?>
        {
            ["xmaster_start_type"] = StartType,
            ["xmaster_total_time"] = total,
            ["ab_apply_status"] = _abSyncStatus == SubmoduleSyncStatus.Success ? "success" : "fail",
            ["ab_total_time"] = _abTime,
            ["config_total_time"] = _configTime,
            ["cms_total_time"] = _cmsTime,
        });
        Log($"FinishEvent ab:{_abTime}ms  config:{_configTime}ms  cms:{_cmsTime}ms  total:{total}ms");
    }
}
