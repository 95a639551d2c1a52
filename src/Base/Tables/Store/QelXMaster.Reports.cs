namespace QuietPieces.Base.Tables;

/// <summary>What is reported about the beginning.</summary>
public sealed partial class QelXMaster
{
    private const long LongestReported = 20_000;

    /// <summary>To the nearest step; times are compared over many players, and exact ones would only be noise.</summary>
    internal static long Rounded(long milliseconds, int step) => (milliseconds + (step / 2)) / step * step;

    private string StartType => _isFirstInstall ? "first" : _isUpgradeUser ? "update" : "not_first";

    /// <summary>How long a request for newer tables or trial groups took, and how it ended.</summary>
    internal static void ReportRequest(string type, long milliseconds, string result, int? files = null)
    {
        var fields = new Dictionary<string, object?>
        {
            ["xmaster_start_type"] = Instance.StartType,
            ["xmaster_request_time"] = Math.Min(Rounded(milliseconds, 500), LongestReported),
            ["xmaster_request_type"] = type,
            ["xmaster_request_result"] = result,
        };
        if (files is not null) fields["xmaster_request_files"] = files;
        QelEventLogUtil.LogAppAction("xmaster_request", QelEventLogUtil.PLATFORM_ES, fields);
    }

    private void ReportInit() => QelEventLogUtil.LogAppAction("xmaster_init", QelEventLogUtil.PLATFORM_ES, new Dictionary<string, object?> { ["xmaster_start_type"] = StartType });

    private void ReportFinish()
    {
        (_abTime, _configTime, _cmsTime) = (Rounded(_abTime, 50), Rounded(_configTime, 50), Rounded(_cmsTime, 50));
        long total = Rounded(_stopwatch.ElapsedMilliseconds, 200);
        QelEventLogUtil.LogAppAction("xmaster_finish", QelEventLogUtil.PLATFORM_ES, new Dictionary<string, object?>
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
