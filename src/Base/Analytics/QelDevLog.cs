using System.Globalization;

namespace QuietPieces.Base.Analytics;

/// <summary>Remarks for developers, among the events.</summary>
public static class QelDevLog
{
    public enum Domain
    {
        Default = 1,
        AD = 2,
        Input = 3,
        DataStorage = 4,
    }

    public static void Log(string reason, Domain domain, string extraInfo) => QelAppLogUtil.LogAppAction(
        "fatal_log", QelAppLogUtil.PLATFORM_ES,
        "log_reason", reason, "log_code", ((int)domain).ToString(CultureInfo.InvariantCulture), "log_extra_info", extraInfo, "current_app_version", QelFAppInfo.GetAppVer());
}
