namespace QuietPieces.Game.Ads;

/// <summary>A bidder for a place, before the provider is asked. There is none.</summary>
public interface IBidSdk
{
    void Init(string appId, bool logs, bool tests);

    /// <summary>Its bids go to the provider.</summary>
    void SetUpMediation();

    /// <summary>Answers once, from any thread: a bid, or an error, and never both.</summary>
    IBidRequest Request(AdType type, string slotId, int width, int height, Action<object> success, Action<object> failure);
}

public interface IBidRequest
{
    void EndFetching();
}

/// <summary>Asks for a bid before a load and hands it on with it, whatever it says. Off by its switch.</summary>
public sealed class AmazonMaxMediation
{
    private const string Response = "amazon_ad_response";
    private const string Error = "amazon_ad_error";
    private readonly HashSet<string> adUnitIdIsFirstLoad = [];
    private IBidRequest? _bannerAdRequest;
    private bool _ready;

    static AmazonMaxMediation() => Statics.OnReset(static () => (Instance, Sdk) = (new(), null));

    public static AmazonMaxMediation Instance { get; private set; } = new();

    /// <summary>Without one, loads begin at once.</summary>
    public static IBidSdk? Sdk { get; set; }

    public string AppId { get; private set; } = "";

    public string BannerSlotId { get; private set; } = "";

    public string InterstitialSlotId { get; private set; } = "";

    public string RewardSlotId { get; private set; } = "";

    public void Init(bool isDebug)
    {
        var settings = QelAdManager.AdRepository;
        AppId = settings.GetAamzonAppId();
        BannerSlotId = settings.GetAmazonBannerId();
        InterstitialSlotId = settings.GetAmazonInterstitialId();
        RewardSlotId = settings.GetAmazonRewardId();
        Sdk?.Init(AppId, isDebug, isDebug);
        _ready = Sdk is not null;
    }

    public void SetUpMediation() => Sdk?.SetUpMediation();

    /// <summary>Each banner gets a bid.</summary>
    public void RequestBanner(string adUnitId, Action loadAction)
    {
        _bannerAdRequest?.EndFetching();
        _bannerAdRequest = Request(AdType.Banner, adUnitId, BannerSlotId, 320, 50, loadAction);
    }

    public void RequestInterstitial(string adUnitId, Action loadAction) =>
        RequestFirst(AdType.Interstitial, adUnitId, InterstitialSlotId, 0, 0, loadAction);

    public void RequestReward(string adUnitId, Action loadAction) =>
        RequestFirst(AdType.Reward, adUnitId, RewardSlotId, 320, 480, loadAction);

    public void OnAmazonFailedWithError(object error, AdType type, string adUnitId, Action loadAction) =>
        Load(type, adUnitId, Error, error, loadAction);

    public void OnAmazonSuccess(object response, AdType type, string adUnitId, Action loadAction) =>
        Load(type, adUnitId, Response, response, loadAction);

    /// <summary>Only the first load of a unit in a run.</summary>
    private void RequestFirst(AdType type, string adUnitId, string slotId, int width, int height, Action loadAction)
    {
        if (adUnitIdIsFirstLoad.Add(adUnitId)) Request(type, adUnitId, slotId, width, height, loadAction);
        else loadAction();
    }

    /// <summary>There are no bids while the switch was turned on only after the start.</summary>
    private IBidRequest? Request(AdType type, string adUnitId, string slotId, int width, int height, Action loadAction)
    {
        if (_ready)
        {
            return Sdk!.Request(
                type, slotId, width, height,
                response => OnAmazonSuccess(response, type, adUnitId, loadAction),
                error => OnAmazonFailedWithError(error, type, adUnitId, loadAction));
        }

        loadAction();
        return null;
    }

    /// <summary>The layer's own thread is the main one.</summary>
    private static void Load(AdType type, string adUnitId, string key, object value, Action loadAction)
    {
        QelAdManager.BasicAdProvider!.QueueOnMainThread(_ =>
        {
            QelAdManager.Sdk.SetLocalExtraParameter(type, adUnitId, key, value);
            loadAction();
        }, null);
    }
}
