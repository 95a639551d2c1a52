/*
 * Wraps one advert unit by type and turns loading, showing and hiding into calls on the provider
 * in QelAdManager.Sdk. Interstitial and rewarded units wait for Load and then Show, while a banner
 * asks for its creation in its constructor. With Amazon enabled, the first step goes through
 * AmazonMaxMediation, which runs the given action once a bid or an error is in, or at once if it
 * asks for none.
 */
namespace QuietPieces.Game.Ads;

/// <summary>One unit of a provider: loads and shows its adverts, and carries what others want to report with them.</summary>
public abstract class QelAd(string unit)
{
    protected static IMediationSdk Sdk => QelAdManager.Sdk;

    public string adUnitID => unit;

    /// <summary>Set by the strategy that chose the unit or its price.</summary>
    public Dictionary<string, object?> externalParams { get; } = [];

    public string adPlacement { get; private set; } = "";

    public abstract AdType Type { get; }

    /// <summary>
    /// Null until SetLoadedQeladInfo is called; Load doesn't clear it, so an older info stays
    /// during a new load.
    /// </summary>
    private QelAdInfo? loadedAdInfo;

    public void SetLoadedQeladInfo(QelAdInfo info) => loadedAdInfo = info;

    /// <summary>Of the last load.</summary>
    public QelAdInfo? GetLoadedQelAdInfo() => loadedAdInfo;

    public virtual void SetAdPlacement(string placement) => adPlacement = placement;

    public abstract void Load();

    public virtual void Show() => Sdk.Show(Type, adUnitID, adPlacement);

    public override string ToString() => $"{GetType().Name},adUnitID: {adUnitID} , adPlacement: {adPlacement}";
}

public sealed class QelInterstitialAd(string unit) : QelAd(unit)
{
    public override AdType Type => AdType.Interstitial;

    public override void Load()
    {
        // Handed on as an action, since with a bid under way it runs after Load has returned. A
        // bid is asked for the first load of a unit in a run; later loads begin at once.
        void Begin() => Sdk.Load(Type, adUnitID);

        if (QelAdManager.AdRepository.EnableAmazon()) AmazonMaxMediation.Instance.RequestInterstitial(adUnitID, Begin);
        else Begin();
    }
}

public sealed class QelRewardedAd(string unit) : QelAd(unit)
{
    public override AdType Type => AdType.Reward;

    public override void Load()
    {
        void Begin() => Sdk.Load(Type, adUnitID);

        if (QelAdManager.AdRepository.EnableAmazon()) AmazonMaxMediation.Instance.RequestReward(adUnitID, Begin);
        else Begin();
    }
}

/// <summary>The provider's banner exists as soon as this object does.</summary>
public class QelBannerAd : QelAd
{
    public QelBannerAd(string unit) : base(unit)
    {
        // Create is virtual and may run inside this constructor, before the body of a derived
        // constructor, so an override can't count on what that body sets.
        if (QelAdManager.AdRepository.EnableAmazon()) AmazonMaxMediation.Instance.RequestBanner(unit, Create);
        else Create();
    }

    public override AdType Type => AdType.Banner;

    /// <summary>
    /// Other types hand their placement over in Show; a banner stays on screen, so the provider is
    /// told at each change.
    /// </summary>
    public override void SetAdPlacement(string placement)
    {
        base.SetAdPlacement(placement);
        Sdk.SetBannerPlacement(adUnitID, placement);
    }

    public override void Load() => Sdk.Load(Type, adUnitID);

    public virtual void Hide() => Sdk.HideBanner(adUnitID);

    public virtual void Destroy() => Sdk.DestroyBanner(adUnitID);

    protected virtual void Create() => Sdk.CreateBanner(adUnitID);
}
