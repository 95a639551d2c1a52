using System.Globalization;

namespace QuietPieces.Game.Ads;

// Where reports go, and what they say of the computer.
public sealed partial class QelSDkApplication :
    IESKitReporter, IAFKitReporter, IFlurryKitReporter, IFireBaseKitReporter, IABTestKitReporter,
    IGEAdReportParamsProvider, IGEAdLogKitReporter
{
    public void ESReport(string eventName, Dictionary<string, object?> values) =>
        Report("ESLOG", eventName, QelAppLogUtil.PLATFORM_ES, values);

    public void SetESCommonParams(string key, object? value) => escommonParam[key] = value;

    public void AFReport(string eventName, Dictionary<string, object?> values) =>
        Report("AFLOG", eventName, QelAppLogUtil.PLATFORM_AF, values);

    public void FlurryReport(string eventName, Dictionary<string, object?> values) =>
        Report("FlurryLOG", eventName, QelAppLogUtil.PLATFORM_FLURRY, values);

    public void FireBaseReportAdImpression(QelAdInfo info)
    {
        var values = new Dictionary<string, object?>
        {
            ["AppVersion"] = QelFAppInfo.GetAppVer(), ["Country"] = QelAdManager.Sdk.CountryCode, ["ad_unit_name"] = info.AdUnitId,
            ["ad_source"] = info.FormatNetwork(), ["NetworkPlacementId"] = QelAdUtils.FormatAdUnitId(info),
        };
        if (info.RevenuePrecision.Length > 0) values["Precision"] = info.RevenuePrecision;
        values["ad_format"] = QelAdUtils.FormatAdType(info.AdType);
        values["currency"] = "USD";
        values["value"] = ((decimal)info.Revenue).ToString(CultureInfo.InvariantCulture);
        values["ad_platform"] = "Max";
        QelAppLogUtil.LogAppAction("ad_impression", QelAppLogUtil.PLATFORM_FIREBASE, values);
    }

    public void FireBaseReport(string eventName, Dictionary<string, object?> values) { }

    void IABTestKitReporter.Report(string eventName) => QelAppLogUtil.ABLogAppAction(eventName, 1);

    void IABTestKitReporter.Report(string eventName, float value) => QelAppLogUtil.ABLogAppActionFloat(eventName, value);

    public void ReportAdEvent(Dictionary<string, object?> data) => Record("AdEvent", "GEAdLogKit", data);

    public void LogDeviceInfo(Dictionary<string, object?> info) => Record("deviceInfo", "GEDeviceInfoKit", info);

    public string GetUUid() => QelFAppInfo.GetUUid();

    public string GetCountryCode(out string source) => QelFAppInfo.GetCountryCode_v2(out source);

    public long GetTimeZoneOffset() => (long)QelFAppInfo.GetTimeZoneOffset();

    public string GetAppVersionName() => QelFAppInfo.GetAppVer();

    public int GetVersionCode() => QelFAppInfo.GetVersionCode_v2();

    public string GetAppInstanceId() => "";

    public string GetAppsFlyerID() => "";

    public string? GetIdfa() => null;

    public string? GetIdfv() => null;

    public string GetGaid() => QelFAppInfo.GetGaid();

    public string GetAppIdFromAppAppStore() => QelAppCnfManager.GetInstance().Apple_Id;

    public string GetMemSizeWithMB() => $"{QelFAppInfo.GetMemSize()}MB";

    public string GetOSVersion() => QelFAppInfo.GetOSVersion();

    public string GetDeviceType() => QelFAppInfo.GetDeviceType();

    public string GetDeviceBrand() => QelFAppInfo.GetDeviceBrand();

    public string GetDeviceModel() => QelFAppInfo.GetDeviceModel();

    public string GetSystemLanguage() => QelFAppInfo.GetSystemLanguageForShort();

    public void OnAdReturn(Action action) => SingletonObj.GetIns<QelFSessionMgr>()?.AddApplicationFocusChangeListener(focused =>
    {
        if (focused) action();
    });

    public void OnDeviceInfoLog(Action action)
    {
        action();
        SingletonObj.GetIns<QelFSessionMgr>()?.AddApplicationFocusChangeListener(_ => action());
    }

    private static void Report(string log, string eventName, int channel, Dictionary<string, object?> values)
    {
        Show(log, eventName, values);
        QelAppLogUtil.LogAppAction(eventName, channel, values);
    }

    private static void Record(string name, string kit, Dictionary<string, object?> data)
    {
        Show("GELOG", name, data);
        DPLoopThread.Instance.AddRecordMsg(kit, data);
    }

    /// <summary>For developers who ask for it. No id of anybody or anything stands in it.</summary>
    private static void Show(string log, string name, Dictionary<string, object?> values)
    {
        if (!QelLog.Verbose) return;
        var told = values.Where(static pair => !pair.Key.Contains("id", StringComparison.OrdinalIgnoreCase))
            .Select(static pair => $"{pair.Key}:{pair.Value}");
        Log.Info($"【Adlog】[{log}]: Name: {name} , params: {string.Join(',', told)}");
    }
}
