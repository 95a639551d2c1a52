using System.Globalization;

namespace QuietPieces.Game.Ads;

/// <summary>The own channel.</summary>
public interface IESKitReporter
{
    void ESReport(string eventName, Dictionary<string, object?> values);

    /// <summary>Every later event of the channel says it, too.</summary>
    void SetESCommonParams(string key, object? value);
}

/// <summary>Tells the own channel everything.</summary>
public sealed class ESAdReporter(IESKitReporter ESKitReporter) : DefaultEmptyAdAnalysisReporter
{
    private const string Loaded = "200";
    private static readonly string _pimRewardedAdManagerTotalRewardShowCountKey = "PimRewardedAdManagerTotalRewardShowCountKey";
    private static readonly string _pimRewardedAdManagerTodayRewardShowCountKey = "PimRewardedAdManagerTodayRewardShowCountKey";
    private static readonly string _pimRewardedAdManagerTodayRewardShowCountInstallDaysKey =
        "_pimRewardedAdManagerTodayRewardShowCountInstallDaysKey";

    /// <summary>What caused the last load of each type.</summary>
    private readonly string[] _requestSources = ["", "", ""];
    private int _totalRewardShowCount;
    private int _todayRewardShowCount;

    private static IBasicPreferences Preferences => QelAdManager.BasicPreferences;

    public int GetTotalRewardShowCount() => _totalRewardShowCount;

    public int GetTodayRewardShowCount() => _todayRewardShowCount;

    public void ReportEs(string eventName, Dictionary<string, object?> values) => ESKitReporter.ESReport(eventName, values);

    public void SetESCommonParams(string key, object? value) => ESKitReporter.SetESCommonParams(key, value);

    /// <summary>The game offers a moment.</summary>
    public void OnAdChance(string adPlacement, AdType type)
    {
        if (type != AdType.Banner) ReportEs("ad_chance", new() { ["ad_type"] = type.Lower(), ["source"] = adPlacement });
    }

    public void OnAdWillShowHinder(string adPlacement, AdType type, string reason)
    {
        if (type != AdType.Banner)
        {
            ReportEs("ad_willshow_hinder", new() { ["ad_type"] = type.Lower(), ["source"] = adPlacement, ["reason"] = reason });
        }
    }

    public override void OnAdWillShow(string adPlacement, AdType type)
    {
        if (type != AdType.Banner) ReportEs("ad_willshow", new() { ["source"] = adPlacement, ["ad_type"] = type.Lower() });
    }

    public override void OnAdRequest(string requestSource, string adUnitId, AdType type)
    {
        Report("ad_request", adUnitId, type, new()
        {
            ["ad_type"] = type.Lower(), ["request_source"] = requestSource, ["ad_unit_id"] = adUnitId,
        });
        _requestSources[(int)type] = requestSource;
    }

    public override void onAdRequestStarted(string adUnitId, AdType type)
    {
        var values = new Dictionary<string, object?>
        {
            ["ad_type"] = type.Lower(), ["ad_unit_id"] = adUnitId, ["ad_unit_format"] = QelAdUtils.FormatAdType(type),
        };
        if (_requestSources[(int)type] is { Length: > 0 } source) values["request_source"] = source;
        Report("ad_request_max", adUnitId, type, values);
    }

    public override void OnAdLoaded(QelAdInfo info)
    {
        var values = GetESEventValues(info);
        values["max_code"] = Loaded;
        Report("ad_request_return", info.AdUnitId, info.AdType, values);
    }

    public override void OnAdLoadFailed(string message, QelAdError error) => Report("ad_request_return", error.adUnitId, error.AdType, new()
    {
        ["max_code"] = error.Code.ToString(CultureInfo.InvariantCulture), ["ad_type"] = error.AdType.Lower(),
        ["ad_unit_id"] = error.adUnitId,
    });

    public override void onAdRevenuePaid(QelAdInfo info)
    {
        OnAdTypeRevenue(info);
        var values = GetESEventValues(info);
        values["currency"] = "USD";
        if (info.AdType == AdType.Reward) IncreaseRewardShowCount();
        if (QelAdManager.RetrieveQelAd(info.AdUnitId, info.AdType)?.externalParams.GetValueOrDefault("winner") is { } winner)
        {
            values["winner"] = winner;
        }

        ReportEs("ad_didshow", values);
    }

    public override void OnAdHidden(QelAdInfo info) => ReportEs("ad_hidden", GetESEventValues(info));

    public override void OnAdClick(QelAdInfo info) => ReportEs("ad_click", GetESEventValues(info));

    public override void OnDisplayFailed(QelAdInfo info, QelAdError error) => ReportEs("ad_display_failed", GetESEventValues(info));

    public void IncreaseRewardShowCount()
    {
        _totalRewardShowCount = Increase(_pimRewardedAdManagerTotalRewardShowCountKey);
        int day = QelAdManager.BasicAdProvider!.GetDaysAfterInstall();
        if (Preferences.GetInt(_pimRewardedAdManagerTodayRewardShowCountInstallDaysKey, 0) != day)
        {
            Preferences.SetInt(_pimRewardedAdManagerTodayRewardShowCountKey, 0);
            Preferences.SetInt(_pimRewardedAdManagerTodayRewardShowCountInstallDaysKey, day);
        }

        _todayRewardShowCount = Increase(_pimRewardedAdManagerTodayRewardShowCountKey);
    }

    private static int Increase(string key)
    {
        int count = Preferences.GetInt(key, 0) + 1;
        Preferences.SetInt(key, count);
        return count;
    }

    private static string Text(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";

    private Dictionary<string, object?> GetESEventValues(QelAdInfo info)
    {
        var values = new Dictionary<string, object?>
        {
            ["ad_type"] = info.AdType.Lower(), ["ad_unit_id"] = info.AdUnitId, ["ad_unit_format"] = QelAdUtils.FormatAdType(info.AdType),
            ["network_name"] = info.FormatNetwork(), ["source"] = info.Placement, ["publisher_revenue"] = (float)info.RevenuePositive(),
        };
        if (QelAdManager.BasicAdProvider!.GetAFID() is { } attribution) values["af_id"] = attribution;
        if (info.AdType != AdType.Reward) return values;
        values["total_reward_show_count"] = _totalRewardShowCount;
        values["today_reward_show_count"] = _todayRewardShowCount;
        return values;
    }

    /// <summary>With the price that was asked, where one was.</summary>
    private void Report(string eventName, string adUnitId, AdType type, Dictionary<string, object?> values)
    {
        if (QelAdManager.RetrieveQelAd(adUnitId, type)?.externalParams is { } asked
            && asked.TryGetValue("request_floor", out object? floor))
        {
            values["request_floor"] = Text(floor);
            values["request_ceiling"] = Text(asked.GetValueOrDefault("request_ceiling"));
            values["retry_request_number"] = asked.GetValueOrDefault("retry_request_number");
            if (asked.TryGetValue("ceiling_type", out object? ceiling)) values["ceiling_type"] = Text(ceiling);
        }

        ReportEs(eventName, values);
    }

    /// <summary>How much this player has seen and earned, by type: every later event says it.</summary>
    private void OnAdTypeRevenue(QelAdInfo info)
    {
        string countKey = QelAdUtils.GetAdTypeShowCountKey(info.AdType), revenueKey = QelAdUtils.GetAdTypeRevenueKey(info.AdType);
        SetESCommonParams(countKey, Increase(countKey));
        float revenue = Preferences.GetFloat(revenueKey, 0) + (float)info.RevenuePositive();
        Preferences.SetFloat(revenueKey, revenue);
        SetESCommonParams(revenueKey, revenue);
    }
}
