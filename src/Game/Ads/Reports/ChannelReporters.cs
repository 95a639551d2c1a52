using System.Globalization;

namespace QuietPieces.Game.Ads;

public interface IAFKitReporter
{
    void AFReport(string eventName, Dictionary<string, object?> values);
}

public interface IFlurryKitReporter
{
    void FlurryReport(string eventName, Dictionary<string, object?> values);
}

public interface IFireBaseKitReporter
{
    void FireBaseReportAdImpression(QelAdInfo info);

    void FireBaseReport(string eventName, Dictionary<string, object?> values);
}

public interface IABTestKitReporter
{
    void Report(string eventName);

    void Report(string eventName, float value);
}

/// <summary>What an advert earned, for the service that knows where the player came from.</summary>
public sealed class AFAdReporter(IAFKitReporter _afKitReporter) : DefaultEmptyAdAnalysisReporter
{
    public override void OnAdWillShow(string adPlacement, AdType type) => _afKitReporter.AFReport($"ad_{type.Lower()}_willshow_source", []);

    public override void onAdRevenuePaid(QelAdInfo info)
    {
        var host = QelAdManager.BasicAdProvider!;
        var values = new Dictionary<string, object?>
        {
            ["AppVersion"] = host.GetAppVer(), ["NetworkPlacementId"] = QelAdUtils.FormatAdUnitId(info),
            ["NetworkName"] = info.FormatNetwork(),
            ["AdUnitId"] = info.AdUnitId, ["AdUnitFormat"] = QelAdUtils.FormatAdType(info.AdType),
            ["Country"] = QelAdManager.Sdk.CountryCode,
            ["af_revenue"] = ((decimal)info.RevenuePositive()).ToString(CultureInfo.InvariantCulture), ["af_currency"] = "USD",
        };
        if (host.GetAFID() is { } attribution) values["af_customer_user_id"] = attribution;
        _afKitReporter.AFReport($"ad_{info.AdType.Lower()}_didshow_source", values);
    }
}

public sealed class FlurryAdReporter(IFlurryKitReporter _flurryKitReporter) : DefaultEmptyAdAnalysisReporter
{
    /// <summary>By type.</summary>
    private static readonly string[] Events = ["AD_Banner", "CGInterstitial", "AD_Reward"];

    public override void OnAdWillShow(string adPlacement, AdType type)
    {
        if (type == AdType.Banner) Report(type, "will_show", adPlacement);
        else _flurryKitReporter.FlurryReport(Events[(int)type],
            new() { ["willshow"] = adPlacement, ["first_login_version"] = QelAdManager.BasicAdProvider!.GetFirstLoginAppVer() });
    }

    public override void OnAdRequest(string requestSource, string adUnitId, AdType type) => ReportNetwork(type);

    public override void OnAdDisplayed(QelAdInfo info) => ReportNetwork(info.AdType);

    public override void OnAdClick(QelAdInfo info)
    {
        if (info.AdType == AdType.Interstitial) Report(info.AdType, "click", info.Placement);
    }

    public override void onAdRevenuePaid(QelAdInfo info) => Report(info.AdType, "did_show", info.Placement);

    private void ReportNetwork(AdType type)
    {
        if (type == AdType.Interstitial) Report(type, "network", QelAdManager.BasicAdProvider!.GetNetworkReachabilityType());
    }

    private void Report(AdType type, string key, string value) =>
        _flurryKitReporter.FlurryReport(Events[(int)type], new() { [key] = value });
}

public sealed class FireBaseAdReporter(IFireBaseKitReporter _fireBaseKitReporter) : DefaultEmptyAdAnalysisReporter
{
    public override void onAdRevenuePaid(QelAdInfo info) => _fireBaseKitReporter.FireBaseReportAdImpression(info);
}

/// <summary>For the comparison of settings.</summary>
public sealed class ABTestAdReporter(IABTestKitReporter _abTestKitReporter) : DefaultEmptyAdAnalysisReporter
{
    public override void OnAdWillShow(string adPlacement, AdType type) => _abTestKitReporter.Report($"ad_{type.Lower()}_will_show");

    public override void onAdRevenuePaid(QelAdInfo info) =>
        _abTestKitReporter.Report(info.AdType.Lower() + "_publisher_revenue", (float)info.RevenuePositive());
}
