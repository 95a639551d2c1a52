/*
 * Serves one fixed unit for each advert type, without tiers, an alternate or a floor limit. Enable
 * starts the retry policies and joins the advert events, and Disable undoes both, so it reacts to
 * loads and failures only in between. Each handler first checks through IsOwn that the unit is its
 * own, then loads it again or turns to the type's policy.
 */
namespace QuietPieces.Game.Ads;

/// <summary>Three fixed units. Takes part only while the player's status asks for it.</summary>
public sealed class QelAdUnitIdCommonFinderStrategy : QelAdDefaultListener, QelAdUnitIdFinderStrategy
{
    /// <summary>Both by type.</summary>
    private readonly QelAdTypeCommonFinderStrategy[] _adTypeFindStrategies;
    /// <summary>
    /// Null where a type has no unit, or for a banner that isn't refreshed by hand.
    /// </summary>
    private readonly RetryPolicy?[] _adTypeRetryPolicy;

    /// <summary>Banner, interstitial, reward.</summary>
    public QelAdUnitIdCommonFinderStrategy(List<string> units)
    {
        // The list needs at least three entries, or the indexing throws. Both arrays are read by
        // the number of the type, so this order has to match the values of AdType.
        _adTypeFindStrategies = [new(AdType.Banner, units[0]), new(AdType.Interstitial, units[1]), new(AdType.Reward, units[2])];
        _adTypeRetryPolicy = [null, null, null];
        foreach (var type in AdTypes.All)
        {
            if (GetUnitId(type).Length == 0 || (type == AdType.Banner && !QelAdManager.AdRepository.IsBannerManualRefresh())) continue;
            _adTypeRetryPolicy[(int)type] = RetryPolicy.CreateFromAdType(type, _adTypeFindStrategies[(int)type]);
        }
    }

    public string GetBannerId() => GetUnitId(AdType.Banner);

    public string GetUnitId(AdType type) => _adTypeFindStrategies[(int)type].GetUnitId();

    public List<string> GetSessionStartLoadAdTypeUnitId(AdType type) => [GetUnitId(type)];

    public bool GetReadyUnitID(AdType type, out string adUnitID) => _adTypeFindStrategies[(int)type].GetReadyUnitID(out adUnitID);

    public bool IsReady(AdType type) => _adTypeFindStrategies[(int)type].IsReady();

    /// <summary>
    /// The unit is not looked at, since a type has just one here.
    /// </summary>
    public bool IsAdTypeFinderStrategyReady(AdType type, string adUnitID) => IsReady(type);

    public void OnAdRequestStart(AdType type, string adUnitId)
    {
        if (adUnitId == GetUnitId(type)) _adTypeRetryPolicy[(int)type]?.SetLoadStartTime();
    }

    public void Enable()
    {
        foreach (var policy in _adTypeRetryPolicy) policy?.StartLookCheckAction();
        QelAdManager.Dispatcher.AddQelAdListener(this);
    }

    public void Disable()
    {
        foreach (var policy in _adTypeRetryPolicy) policy?.Destroy();
        QelAdManager.Dispatcher.RemoveQelAdListener(this);
    }

    public override void OnAdLoaded(QelAdInfo info)
    {
        // The dispatcher also brings events of other units, such as those asked for by the finder
        // that was active before.
        if (!IsOwn(info.AdUnitId, info.AdType)) return;
        QelAdTypeStrategyController.PassToBanner(info);
        _adTypeRetryPolicy[(int)info.AdType]?.Reset();
    }

    public override void OnAdLoadFailed(string message, QelAdError error)
    {
        // There is no lower tier to try, so each failure goes straight to the policy, whatever the
        // error type.
        if (IsOwn(error.adUnitId, error.AdType)) _adTypeRetryPolicy[(int)error.AdType]?.Retry();
    }

    public override void OnAdHidden(QelAdInfo info) => LoadAgain(info, AdRequestSource.AdHidden);

    public override void OnDisplayFailed(QelAdInfo info, QelAdError error) => LoadAgain(info, AdRequestSource.AdDisplayFail);

    private void LoadAgain(QelAdInfo info, string source)
    {
        // Loads at once, without the policy, so this also works for types that have none.
        if (IsOwn(info.AdUnitId, info.AdType)) QelAdManager.qelAdLoadService.LoadAdUnitID(info.AdUnitId, info.AdType, source);
    }

    private bool IsOwn(string unit, AdType type) => unit == GetUnitId(type);
}
