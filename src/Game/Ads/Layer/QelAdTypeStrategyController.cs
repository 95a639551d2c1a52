/*
 * Runs the loading and choosing of units for one advert type. ChooseMain picks the main strategy,
 * and the constructor gives it and the alternate a RetryPolicy where one is due. Events come in
 * with a unit id; GetStrategyByAdUnitId finds the strategy it belongs to, which learns from the
 * event before the floor limit, the retry policy or the next load follow. The policies are keyed
 * by strategy, so a strategy without an entry there is not retried. When the new-user strategy
 * ends, OnMainStrategyChanged swaps in the one it wrapped.
 */
namespace QuietPieces.Game.Ads;

/// <summary>
/// One type's units: a main strategy, and beside it, where it is switched on, an alternate unit. Whichever has the dearer advert ready
/// shows it.
/// </summary>
public sealed class QelAdTypeStrategyController
{
    private readonly AdType _adType;
    private readonly Dictionary<QelAdTypeFindStrategy, RetryPolicy> _adTypeFindStrategyRetryPolicies = [];
    private readonly QelAdTypeFloorLimitStrategy _floorLimitStrategy;
    private readonly QelAdTypeFindStrategy? _alternateAdUnitIdFinderStrategy;
    private QelAdTypeFindStrategy _mainAdUnitIdFinderStrategy;

    public QelAdTypeStrategyController(AdType type)
    {
        _adType = type;
        _floorLimitStrategy = new QelAdTypeFloorLimitStrategy(type);
        _mainAdUnitIdFinderStrategy = ChooseMain();
        // A banner is retried from here only when it is refreshed by hand, and it never gets an
        // alternate unit.
        if (type != AdType.Banner || Settings.IsBannerManualRefresh()) AddRetryPolicy(_mainAdUnitIdFinderStrategy);
        if (type == AdType.Banner || !Settings.IsOpenAlternate(type)) return;
        if (Settings.GetAlternateUnitId(type) is not { Length: > 0 } alternate) return;
        _alternateAdUnitIdFinderStrategy = new QelAdTypeCommonFinderStrategy(type, alternate);
        AddRetryPolicy(_alternateAdUnitIdFinderStrategy);
    }

    private static QelAdRepository Settings => QelAdManager.AdRepository;

    /// <summary>
    /// Only the dynamic strategy needs this. One still wrapped by the new-user strategy is missed
    /// here, so OnMainStrategyChanged calls this again.
    /// </summary>
    public void OnSDKInitSuccess() => (_mainAdUnitIdFinderStrategy as QelAdTypeDynamicStrategy)?.Init();

    public string GetMainAdUnitId() => _mainAdUnitIdFinderStrategy.GetUnitId();

    public List<string> GetSessionStartLoadAdTypeUnitId() =>
        _alternateAdUnitIdFinderStrategy is { } alternate ? [GetMainAdUnitId(), alternate.GetUnitId()] : [GetMainAdUnitId()];

    public bool IsReady() =>
        _adType != AdType.Banner && (_mainAdUnitIdFinderStrategy.IsReady() || _alternateAdUnitIdFinderStrategy?.IsReady() == true);

    public bool IsAdTypeFinderStrategyReady(string adUnitID) => GetStrategyByAdUnitId(adUnitID)?.IsReady() == true;

    public bool GetReadyUnitID(out string adUnitID)
    {
        if (_adType == AdType.Banner)
        {
            // The unit is given out, but a banner never counts as ready.
            adUnitID = GetMainAdUnitId();
            return false;
        }

        string other = "";
        bool main = _mainAdUnitIdFinderStrategy.GetReadyUnitID(out adUnitID);
        bool alternate = _alternateAdUnitIdFinderStrategy?.GetReadyUnitID(out other) == true;
        if (!main && !alternate) return false;
        string winner = main ? "only_layer" : "only_alternate";
        // With the main advert at 2 and the alternate at 3.5 the winner is "alternate"; at 2 and 2
        // it is "layer". The "only_" names mean that there was nothing to compare with.
        if (main && alternate) winner = IsDearer(other, adUnitID) ? "alternate" : "layer";
        if (winner is "only_alternate" or "alternate") adUnitID = other;
        if (Ad(adUnitID) is { } ad) ad.externalParams["winner"] = winner;
        return true;
    }

    public void OnAdRequestStart(string adUnitId) => PolicyOf(GetStrategyByAdUnitId(adUnitId))?.SetLoadStartTime();

    public void Enable()
    {
        foreach (var policy in _adTypeFindStrategyRetryPolicies.Values) policy.StartLookCheckAction();
    }

    public void Disable()
    {
        foreach (var policy in _adTypeFindStrategyRetryPolicies.Values) policy.Destroy();
    }

    public void OnAdLoaded(QelAdInfo info)
    {
        if (GetStrategyByAdUnitId(info.AdUnitId) is not { } strategy) return;
        // Must come before the floor limit: this sets the tier to load next, and the floor is put
        // on the unit that GetUnitId then returns.
        strategy.OnAdLoaded(info);
        _floorLimitStrategy.OnAdLoaded(info, strategy);
        if (ReferenceEquals(strategy, _alternateAdUnitIdFinderStrategy))
        {
            (_mainAdUnitIdFinderStrategy as IQelAlternateLoadedListener)?.OnAlternateSuccess(info);
        }

        PassToBanner(info);
        PolicyOf(strategy)?.Reset();
    }

    /// <summary>
    /// This may end the new-user strategy and swap the main one before it returns.
    /// </summary>
    public void OnAdDisplayed(QelAdInfo info) => (_mainAdUnitIdFinderStrategy as QelAdTypeNewUserStrategy)?.OnAdDisplayed(info);

    public void OnAdLoadFailed(string message, QelAdError error)
    {
        // Events for units of neither strategy are dropped, such as a late answer for a main
        // strategy that has been replaced.
        if (GetStrategyByAdUnitId(error.adUnitId) is not { } strategy) return;
        // Other errors don't move the tier, so the load below asks for the same unit again.
        if (error.MatchWaterFallFailErrorType())
        {
            strategy.OnAdLoadFailed(error);
            _floorLimitStrategy.OnAdLoadFailed(error, strategy);
        }

        // Without one, or when the strategy has given way to another meanwhile, this unit isn't tried again.
        if (PolicyOf(strategy) is not { } policy) return;
        // With three tiers and a start at the third, failures load the second and then the first
        // at once; only a failure of the first, with nothing below it, is left to the retry
        // policy.
        if (strategy.IsFinalRequest(error.adUnitId)) policy.Retry();
        else Load(strategy, AdRequestSource.RequestFail);
    }

    /// <summary>
    /// Loads the unit the strategy now points to, which need not be the one that was just hidden.
    /// </summary>
    public void OnAdHidden(QelAdInfo info) => Load(GetStrategyByAdUnitId(info.AdUnitId), AdRequestSource.AdHidden);

    public void OnDisplayFailed(QelAdInfo info, QelAdError error) =>
        Load(GetStrategyByAdUnitId(info.AdUnitId), AdRequestSource.AdDisplayFail);

    public AdTypeState StateOf(string finder, int shownToday, string lastRefusal)
    {
        var tiers = _mainAdUnitIdFinderStrategy as QelAdUnitIdAdTypeWaterFallStrategy;
        int baseTier = tiers?.HasBaseTier() == true ? tiers.baseTier : 0;
        // Arguments are evaluated from left to right, so GetMainAdUnitId has already clamped
        // curTier when it is read. A missing floor of -1 is shown as 0.
        return new(
            finder, _mainAdUnitIdFinderStrategy.StrategyName(), GetMainAdUnitId(), tiers?.curTier ?? 0, baseTier,
            (_mainAdUnitIdFinderStrategy as QelAdTypeDynamicStrategy)?.currentPriceRange, Math.Max(0, _floorLimitStrategy.GetFloor()),
            PolicyOf(_mainAdUnitIdFinderStrategy)?.Attempts ?? 0, IsReady(), shownToday, lastRefusal);
    }

    /// <summary>A banner that is exchanged by hand counts its seconds from its load.</summary>
    internal static void PassToBanner(QelAdInfo info)
    {
        // Shared with QelAdUnitIdCommonFinderStrategy, which is why it is static and checks the
        // type itself.
        if (info.AdType != AdType.Banner || !Settings.IsBannerManualRefresh()) return;
        (QelAdManager.RetrieveQelAd(info.AdUnitId, AdType.Banner) as QelBannerManualRefreshAd)?.OnLoaded(info);
    }

    /// <summary>Each step replaces or wraps the one before. What has no unit is left out.</summary>
    private QelAdTypeFindStrategy ChooseMain()
    {
        QelAdTypeFindStrategy main = _adType == AdType.Banner
            ? new QelAdTypeCommonFinderStrategy(_adType, Settings.GetBannerID())
            : new QelAdUnitIdAdTypeWaterFallStrategy(_adType);
        if (Settings.GetDynamicAdTypeSwitch(_adType) && Settings.GetDynamicAdTypeID(_adType) is { Length: > 0 } unit)
        {
            main = new QelAdTypeDynamicStrategy(unit, _adType);
        }

        // The validity check comes first and also writes: on the install day it marks the player
        // as new for this type. The strategy to follow is already built and waits inside the
        // wrapper.
        return QelAdTypeNewUserStrategy.IsNewUserStrategyValid(_adType) && Settings.GetNewUserAdUnitId(_adType).Length > 0
            ? new QelAdTypeNewUserStrategy(_adType, main, OnMainStrategyChanged)
            : main;
    }

    private void OnMainStrategyChanged(QelAdTypeFindStrategy old, QelAdTypeFindStrategy next)
    {
        // Once the entry is gone, an OnAdLoadFailed that caused this change finds no policy and
        // doesn't load the old unit again.
        if (_adTypeFindStrategyRetryPolicies.Remove(old, out var policy)) policy.Destroy();
        if (_adType == AdType.Banner) QelAdManager.DestroyBanner();
        // Set before OnSDKInitSuccess, which reads this field to find the strategy to start.
        _mainAdUnitIdFinderStrategy = next;
        OnSDKInitSuccess();
        // Before the load: it begins the time after which an empty pool is filled again.
        AddRetryPolicy(next)?.StartLookCheckAction();
        Load(next, AdRequestSource.StrategyChanged);
    }

    private RetryPolicy? AddRetryPolicy(QelAdTypeFindStrategy strategy)
    {
        // A strategy without a unit gets no policy, and callers have to allow for null.
        if (strategy.GetUnitId().Length == 0) return null;
        return _adTypeFindStrategyRetryPolicies[strategy] = RetryPolicy.CreateFromAdType(_adType, strategy);
    }

    private RetryPolicy? PolicyOf(QelAdTypeFindStrategy? strategy) =>
        strategy is null ? null : _adTypeFindStrategyRetryPolicies.GetValueOrDefault(strategy);

    private QelAdTypeFindStrategy? GetStrategyByAdUnitId(string adUnitId)
    {
        // The main strategy is asked first, so a unit that both know counts as the main one's.
        if (_mainAdUnitIdFinderStrategy.IsMatchAdUnitId(adUnitId)) return _mainAdUnitIdFinderStrategy;
        return _alternateAdUnitIdFinderStrategy?.IsMatchAdUnitId(adUnitId) == true ? _alternateAdUnitIdFinderStrategy : null;
    }

    private void Load(QelAdTypeFindStrategy? strategy, string source)
    {
        if (strategy is not null) QelAdManager.qelAdLoadService.LoadAdUnitID(strategy.GetUnitId(), _adType, source);
    }

    private QelAd? Ad(string unit) => QelAdManager.RetrieveQelAd(unit, _adType);

    /// <summary>Of two at one price the main one shows, and also where its worth is unknown.</summary>
    private bool IsDearer(string alternate, string main) =>
        Ad(main)?.GetLoadedQelAdInfo() is { } known && Ad(alternate)?.GetLoadedQelAdInfo() is { } other && other.Ecpm() > known.Ecpm();
}
