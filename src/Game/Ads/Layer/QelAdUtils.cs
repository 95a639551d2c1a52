namespace QuietPieces.Game.Ads;

/// <summary>Times, ids and names as reports want them.</summary>
public static class QelAdUtils
{
    /// <summary>Local wall clock, in milliseconds.</summary>
    public static long GetCurrentTimestamp() => QelFTimeUtils.GetCurrentTimestamp();

    public static long GetUtcNowTimeStamp() => QelFTimeUtils.GetUtcNowTimeStamp();

    public static long ConvertDataTimeToLong(DateTime time) => QelFTimeUtils.ConvertDataTimeToLong(time);

    public static DateTime ConvertLongToDateTime(long ms) => QelFTimeUtils.ConvertLongToDateTime(ms);

    /// <summary>Whole days.</summary>
    public static int TimeInterval(DateTime min, DateTime max) => QelFTimeUtils.TimeInterval(min, max, TimeUnit.Day);

    public static string GetGUID() => Guid.NewGuid().ToString("N");

    /// <summary>The id under which the network that served it knows the place.</summary>
    public static string FormatAdUnitId(QelAdInfo info)
    {
        string network = info.NetworkName.ToLowerInvariant();
        var (settings, host) = (QelAdManager.AdRepository, QelAdManager.BasicAdProvider!);
        if (network.Contains("applovin")) return info.AdUnitId;
        if (network.Contains("verve")) return $"{info.NetworkPlacement}_{host.GetVerveId2()}_{settings.GetVerveId3()}";
        if (!network.Contains("amazon")) return info.NetworkPlacement;
        return info.AdType switch
        {
            AdType.Banner => settings.GetBannerID(),
            AdType.Interstitial => settings.GetAmazonInterstitialId(),
            _ => settings.GetAmazonRewardId(),
        };
    }

    public static string FormatAdType(AdType type) => type switch
    {
        AdType.Banner => "Banner",
        AdType.Interstitial => "Fullscreen",
        _ => "Rewarded Ad",
    };

    public static string GetAdTypeShowCountKey(AdType type) => $"user_{type.Lower()}_count";

    public static string GetAdTypeRevenueKey(AdType type) => $"user_{type.Lower()}_ltv";
}

/// <summary>Views of what a provider tells.</summary>
public static class QelAdExtened
{
    private static readonly string[] ADToTrans = ["facebook", "admob", "applovin", "inmobi", "tapjoy", "pangle", "vungle"];

    /// <summary>Dollars for a thousand showings.</summary>
    public static float Ecpm(this QelAdInfo info) => (float)(info.RevenuePositive() * 1000);

    public static double RevenuePositive(this QelAdInfo info) => Math.Max(0, info.Revenue);

    /// <summary>One name for each network, however it calls itself today.</summary>
    public static string FormatNetwork(this QelAdInfo info)
    {
        string name = info.NetworkName.ToLowerInvariant();
        if (name.Contains("fyber")) return "inneractive";
        if (name.Contains("tiktok")) return "pangle";
        if (name.Contains("verve")) return "pubnative";
        if (name.Contains("amazon")) return "amazon";
        if (name.Contains("liftoff") || name.Contains("monetize")) return "vungle";
        return Array.Find(ADToTrans, name.Contains) ?? name;
    }

    /// <summary>Whether the unit is to blame. A computer without a network says nothing about it.</summary>
    public static bool MatchWaterFallFailErrorType(this QelAdError error) =>
        !QelAdManager.AdRepository.GetExcludeErrorType().Contains(error.Code);
}

/// <summary>Lines for developers, without ids, and only when they are asked for.</summary>
public static class AdLogger
{
    private static bool Verbose => QelAdManager.Config is { verboseLoggingEnable: true };

    public static void Log(string msg)
    {
        if (Verbose) Engine.Log.Info("[Adlog]: " + msg);
    }

    public static void Log(AdType type, string msg)
    {
        if (Verbose) Engine.Log.Info($"[Adlog]-{type}: {msg}");
    }

    /// <summary>Lost before the layer has started.</summary>
    public static void LogFatal(string message, Exception? e = null) => QelAdManager.BasicAdProvider?.LogFatal(message, e);
}
