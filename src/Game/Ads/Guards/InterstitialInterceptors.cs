namespace QuietPieces.Game.Ads;

/// <summary>Only moments that have a row of their own, and it says yes.</summary>
public sealed class QelAdAdChanceInterceptor : IAdShowInterceptor
{
    public bool OnAdShowInterceptor(AdType type, string adPlacement)
    {
        if (type != AdType.Interstitial) return false;
        // Who comes back gets the advert of the return, not that of the start as well.
        return !IsOn(adPlacement) || (adPlacement == "session_start" && IsOn("app_return"));
    }

    public string InterceptorReason() => "AdChance Config Intercept";

    private static bool IsOn(string row) => PimAdConfigMetaManager.Instance.GetAdConfigBooleanValue(row, "switch", false);
}

/// <summary>The first minutes of the first day stay free of them.</summary>
public sealed class QelAdSessionTimeInterceptor : IAdShowInterceptor
{
    public bool OnAdShowInterceptor(AdType type, string adPlacement) => type == AdType.Interstitial && QelFAppInfo.IsFirstDay()
        && SingletonObj.GetIns<QelFSessionMgr>()?.GetTotalSessionTime() < QelXMaster.GameConfigIntValue("ad_interstitial_app_time") * 1000L;

    public string InterceptorReason() => "Less Than First Day Interstitial App Time";
}

/// <summary>Not too soon behind the last one, nor behind one with a reward.</summary>
public sealed class QelAdInterstitialIntervalInterceptor : QelAdDefaultListener, IAdShowInterceptor
{
    private const string LastInterstitial = "interstitial_ad_last_show_time";
    private const string LastReward = "reward_ad_last_show_time";
    private const int Usual = 30;

    public override void OnAdDisplayed(QelAdInfo info)
    {
        if (info.AdType == AdType.Banner) return;
        long now = QelFTimeUtils.GetCurrentTimestamp();
        QelPreferences.SetLong(info.AdType == AdType.Interstitial ? LastInterstitial : LastReward, now);
        AdLogger.Log($"-->>{info.AdType.Lower()} last show time: {now}");
    }

    public bool OnAdShowInterceptor(AdType type, string adPlacement)
    {
        if (type != AdType.Interstitial) return false;
        var rows = PimAdConfigMetaManager.Instance;
        int interval = InterstitialAdHelper.GetHandler()?.GetIntervalWithRowKey(adPlacement)
            ?? rows.GetAdConfigIntValue(adPlacement, "interstitial_interval", Usual);
        return IsWithin(LastInterstitial, interval)
            || IsWithin(LastReward, rows.GetAdConfigIntValue(adPlacement, "reward_interval", Usual));
    }

    public string InterceptorReason() => "Interstitial Interval Intercept";

    private static bool IsWithin(string key, int seconds) =>
        QelFTimeUtils.GetCurrentTimestamp() - QelPreferences.GetLong(key) < seconds * 1000L;
}
