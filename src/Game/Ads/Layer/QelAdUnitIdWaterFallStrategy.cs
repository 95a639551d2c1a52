namespace QuietPieces.Game.Ads;

/// <summary>For everybody of whom nothing is said against: a controller for each type, which learns what its units are worth.</summary>
public sealed class QelAdUnitIdWaterFallStrategy : QelAdDefaultListener, QelAdUnitIdFinderStrategy
{
    /// <summary>By type.</summary>
    private readonly QelAdTypeStrategyController[] _adTypeStrategyControllers =
        [new(AdType.Banner), new(AdType.Interstitial), new(AdType.Reward)];

    public QelAdTypeStrategyController Of(AdType type) => _adTypeStrategyControllers[(int)type];

    public void OnSDKInitSuccess()
    {
        foreach (var controller in _adTypeStrategyControllers) controller.OnSDKInitSuccess();
    }

    public string GetBannerId() => GetUnitId(AdType.Banner);

    public string GetUnitId(AdType type) => Of(type).GetMainAdUnitId();

    public List<string> GetSessionStartLoadAdTypeUnitId(AdType type) => Of(type).GetSessionStartLoadAdTypeUnitId();

    public bool GetReadyUnitID(AdType type, out string adUnitID) => Of(type).GetReadyUnitID(out adUnitID);

    public bool IsReady(AdType type) => Of(type).IsReady();

    public bool IsAdTypeFinderStrategyReady(AdType type, string adUnitID) => Of(type).IsAdTypeFinderStrategyReady(adUnitID);

    public void OnAdRequestStart(AdType type, string adUnitId) => Of(type).OnAdRequestStart(adUnitId);

    public void Enable()
    {
        foreach (var controller in _adTypeStrategyControllers) controller.Enable();
        QelAdManager.Dispatcher.AddQelAdListener(this);
    }

    public void Disable()
    {
        foreach (var controller in _adTypeStrategyControllers) controller.Disable();
        QelAdManager.Dispatcher.RemoveQelAdListener(this);
    }

    public override void OnAdLoaded(QelAdInfo info)
    {
        QelAdManager.RetrieveQelAd(info.AdUnitId, info.AdType)?.SetLoadedQeladInfo(info);
        Of(info.AdType).OnAdLoaded(info);
    }

    public override void OnAdDisplayed(QelAdInfo info) => Of(info.AdType).OnAdDisplayed(info);

    public override void OnAdHidden(QelAdInfo info) => Of(info.AdType).OnAdHidden(info);

    public override void OnAdLoadFailed(string message, QelAdError error) => Of(error.AdType).OnAdLoadFailed(message, error);

    public override void OnDisplayFailed(QelAdInfo info, QelAdError error) => Of(info.AdType).OnDisplayFailed(info, error);
}
