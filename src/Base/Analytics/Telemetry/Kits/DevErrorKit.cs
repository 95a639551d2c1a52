using System.Globalization;

namespace QuietPieces.Base.Analytics;

/// <summary>What fails. Each report goes out at once.</summary>
public sealed class DevErrorKit : ESRecordKit
{
    public const string KitId = "DevErrorKit";

    public override string Id => KitId;

    protected override int BatchCount => 1;

    /// <summary>Any thread: a failure, with the fields that its report has already.</summary>
    public static void RecordError(int code, Dictionary<string, object?> error)
    {
        if (!DPLoopThread.Instance.HasKit(KitId)) return;
        var record = new Dictionary<string, object?>(error)
        {
            ["code"] = code.ToString(CultureInfo.InvariantCulture),
            ["current_app_version"] = QelFAppInfo.GetAppVer(),
            ["csv_update_user"] = QelXMaster.CsvUpdateStatus,
            ["resource_version_code"] = QelXMaster.GetConfigVersion().ToString(CultureInfo.InvariantCulture),
            ["cms_version_code"] = QelXMaster.GetCmsVersion().ToString(CultureInfo.InvariantCulture),
            ["ab_case_id_list"] = QelXMaster.GetAbAppliedCombList(),
            ["network_state"] = QelFAppInfo.GetNetworkType_v2(),
        };
        if (QelFAppInfo.BoolIsEngineThread)
        {
            record["login_day_relative"] = QelFAppInfo.GetLoginDaysRelative();
            record["login_day_absolute"] = QelFAppInfo.GetLoginDaysAbsolute();
            record["frame_count"] = Clock.Frame;
        }

        DPLoopThread.Instance.AddRecordMsg(KitId, record);
    }

    /// <summary>For a log: a line for each field, without the stacks.</summary>
    public static string FormatLogContent(Dictionary<string, object?>? fields) =>
        QelEventLogUtil.FormatLogContent(fields?.Where(static f => !f.Key.Contains("stack", StringComparison.Ordinal)).ToDictionary());
}
