/*
 * Starts loads of adverts behind the load gates and reports each with its cause. LoadAdType takes
 * the unit ids that the context names for a type and passes them to LoadAdUnitID, which checks,
 * reports and loads one unit. A banner takes a shorter way: CreateBanner only has its object made.
 * All of it leans on what QelAdManager.SetUp builds, so nothing here may be called before that.
 */
namespace QuietPieces.Game.Ads;

/// <summary>What causes a load, as reports say it.</summary>
public static class AdRequestSource
{
    public const string SessionStart = "session_start";
    public const string RequestFail = "request_fail";
    public const string EmptyPool = "empty_pool";
    public const string BannerRefresh = "banner_refresh";
    public const string AdHidden = "ad_hidden";
    public const string AdDisplayFail = "ad_display_fail";
    public const string StrategyChanged = "StrategyChanged";
}

/// <summary>The one way to a load: past the gates, and reported with what caused it.</summary>
public sealed class QelAdLoadService
{
    private readonly List<IAdLoadInterceptor> _loadInterceptors = [];

    public void AddLoadInterceptor(IAdLoadInterceptor interceptor)
    {
        if (!_loadInterceptors.Contains(interceptor)) _loadInterceptors.Add(interceptor);
    }

    public void RemoveLoadInterceptor(IAdLoadInterceptor interceptor) => _loadInterceptors.Remove(interceptor);

    /// <summary>
    /// True means refused. The first gate that refuses ends the round, so a gate can't count on
    /// being asked each time.
    /// </summary>
    public bool LoadInterceptorIntercept(AdType type)
    {
        foreach (var interceptor in _loadInterceptors)
        {
            if (interceptor.OnAdLoadInterceptor(type)) return true;
        }

        return false;
    }

    /// <summary>A banner loads by itself once it is there.</summary>
    public void CreateBanner()
    {
        if (!LoadInterceptorIntercept(AdType.Banner)) QelAdManager.RetrieveQelAd(QelAdManager.AdUnitIdContext.GetBannerId(), AdType.Banner);
    }

    public void LoadAdType(AdType type, string source)
    {
        foreach (string unit in QelAdManager.AdUnitIdContext.GetSessionStartLoadAdTypeUnitIds(type)) LoadAdUnitID(unit, type, source);
    }

    public void LoadAdUnitID(string adUnitId, AdType type, string source)
    {
        if (adUnitId.Length == 0) return;
        var units = QelAdManager.AdUnitIdContext;
        // A unit that has an advert ready isn't asked again. Banners skip this check.
        if (type != AdType.Banner && units.IsAdTypeFinderStrategyReady(type, adUnitId)) return;
        // The gates come first, so a refused load makes no unit object.
        if (LoadInterceptorIntercept(type) || QelAdManager.RetrieveQelAd(adUnitId, type) is not { } ad) return;
        // Reported and noted before Load, so that an answer given during that call finds its
        // request on record.
        QelAdManager.AdAnalysisReport.ReportAdRequest(source, adUnitId, type);
        units.OnAdRequestStart(type, adUnitId);
        ad.Load();
    }
}
