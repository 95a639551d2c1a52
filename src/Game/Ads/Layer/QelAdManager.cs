namespace QuietPieces.Game.Ads;

/// <summary>
/// The advert layer: starts the provider, keeps the next adverts ready, and shows them when no gate refuses. It reaches the game only
/// through what it is given at its start. Main thread.
/// </summary>
public static partial class QelAdManager
{
    // A click that asks for an advert passes
    //   VantorAdUtil                    the door of all pages
    //   QelAdManager.Showing            asks every gate (IAdShowInterceptor)
    //   QelAdUnitIdContext              whose units does this player get?
    //   QelAdUnitIdWaterFallStrategy    for nearly everybody: a controller for each type
    //   QelAdTypeStrategyController     the main unit or the alternate one, whichever pays more
    //   QelAdTypeFindStrategy           which of its units has an advert ready?
    //   QelAd                           that unit
    //   IMediationSdk                   the provider, who shows it
    // and the answer comes back from there through QelAdListenerDispatcher, who tells all that listen, and QelAdRewardShowListenerWrapper,
    // who makes one answer of it, to VantorAdUtil. The strategies listen, too, and have QelAdLoadService load the next advert.

    private static readonly Dictionary<string, QelAd> _qelAds = [];
    private static readonly List<IAdShowInterceptor> _showInterceptors = [];
    private static bool hasInit;

    static QelAdManager() => Statics.OnReset(Reset);

    public static QelAdSdkInitConfig? Config { get; private set; }

    public static IBasicAdProvider? BasicAdProvider { get; set; }

    // All of these stand before anybody can ask for them: the layer answers no until its set-up is done.
    public static IBasicPreferences BasicPreferences { get; set; } = null!;

    public static QelAdRepository AdRepository { get; private set; } = null!;

    public static QelAdLoadService qelAdLoadService { get; private set; } = null!;

    public static AdAnalysisReport AdAnalysisReport { get; private set; } = null!;

    public static QelAdListenerDispatcher Dispatcher { get; private set; } = null!;

    public static QelAdUnitIdContext AdUnitIdContext { get; private set; } = null!;

    internal static IMediationSdk Sdk => Config!.MediationSdk;

    /// <summary>The rest follows when the provider is ready. Its success is for the caller alone: the layer begins either way.</summary>
    public static void InitSdk(QelAdSdkInitConfig config, Action<bool> onSdkInitialized) =>
        config.MediationSdk.Start(config.sdkKey, config.userID, config.verboseLoggingEnable, success =>
        {
            Config = config;
            InitQelSDK(config);
            BasicAdProvider!.QueueOnMainThread(_ => Complete(success, onSdkInitialized), null);
        });

    public static void InitQelSDK(QelAdSdkInitConfig config)
    {
        BasicAdProvider = config.BasicAdProvider;
        BasicAdProvider.QueueOnMainThread(_ => SetUp(config), null);
    }

    public static void AddQelAdListener(QelAdListener listener)
    {
        if (hasInit) Dispatcher.AddQelAdListener(listener);
    }

    public static void AddQelAdWillShowListener(QelAdWillShowListener listener)
    {
        if (hasInit) Dispatcher.AddQelAdWillShowListener(listener);
    }

    public static void AddQelRewardedAdListener(QelRewardedAdListener listener)
    {
        if (hasInit) Dispatcher.AddQelRewardedAdListener(listener);
    }

    public static void AddQelAdRevenueListener(QelAdRevenueListener listener)
    {
        if (hasInit) Dispatcher.AddQelRevenueListener(listener);
    }

    /// <summary>The new units have never been asked for, and retries only begin behind a first load.</summary>
    public static void OnAdProtectionStatusChange(QelAdUserStatus status)
    {
        if (!AdUnitIdContext.OnQelAdUserStatusChange(status)) return;
        qelAdLoadService.LoadAdType(AdType.Interstitial, AdRequestSource.StrategyChanged);
        qelAdLoadService.LoadAdType(AdType.Reward, AdRequestSource.StrategyChanged);
    }

    public static void LoadInterstitial() => qelAdLoadService.LoadAdType(AdType.Interstitial, AdRequestSource.SessionStart);

    public static void LoadRewarded() => qelAdLoadService.LoadAdType(AdType.Reward, AdRequestSource.SessionStart);

    public static void CreateBanner() => qelAdLoadService.CreateBanner();

    /// <summary>
    /// One object for each unit, made when it is first asked for. None without an id, and none under an id that another type has.
    /// </summary>
    public static QelAd? RetrieveQelAd(string adUnitId, AdType type)
    {
        if (adUnitId.Length == 0) return null;
        if (_qelAds.TryGetValue(adUnitId, out var known))
        {
            if (known.Type == type) return known;
            AdLogger.LogFatal($"One unit for two types: {known.Type} and {type}");
            return null;
        }

        return _qelAds[adUnitId] = type switch
        {
            AdType.Reward => new QelRewardedAd(adUnitId),
            AdType.Interstitial => new QelInterstitialAd(adUnitId),
            _ => AdRepository.IsBannerManualRefresh() ? new QelBannerManualRefreshAd(adUnitId) : new QelBannerAd(adUnitId),
        };
    }

    private static void SetUp(QelAdSdkInitConfig config)
    {
        BasicPreferences = config.BasicPreferences;
        AdRepository = new QelAdRepository(config.IsDebugProduct, config.IXMaster, config.BasicAdProvider);
        (qelAdLoadService, AdAnalysisReport) = (new(), new());
        foreach (var reporter in config.Reporters)
        {
            AdAnalysisReport.AddReporter(reporter);
            reporter.Init();
        }

        Dispatcher = new QelAdListenerDispatcher(config.MediationSdk);
        Dispatcher.AddQelAdListener(AdAnalysisReport);
        Dispatcher.AddQelRequestStartedListener(AdAnalysisReport);
        Dispatcher.AddQelRevenueListener(AdAnalysisReport);
        Dispatcher.AddQelRewardedAdListener(AdAnalysisReport);
        _fullWindow = new FullWindowTurn();
        Dispatcher.AddQelAdListener(_fullWindow);
        AdUnitIdContext = new QelAdUnitIdContext();
        var protection = new AdProtection(config.RiskUrl);
        protection.SetUserAdStatusChangeListener(OnAdProtectionStatusChange);
        AdUnitIdContext.SetAdProtection(protection);
        _showInterceptors.AddRange(config.ShowInterceptors ?? []);
        foreach (var interceptor in config.LoadInterceptors ?? []) qelAdLoadService.AddLoadInterceptor(interceptor);
        if (AdRepository.EnableAmazon()) AmazonMaxMediation.Instance.Init(config.verboseLoggingEnable);
        hasInit = true;
    }

    private static void Complete(bool success, Action<bool> onSdkInitialized)
    {
        onSdkInitialized(success);
        if (AdRepository.EnableAmazon()) AmazonMaxMediation.Instance.SetUpMediation();
        AdAnalysisReport.GetEsAdReporter()?.ReportEs("ad_initialization", []);
        AdUnitIdContext.OnSDKInitSuccess();
        CreateBanner();
        LoadInterstitial();
        LoadRewarded();
    }

    private static void Reset()
    {
        _qelAds.Clear();
        _showInterceptors.Clear();
        Array.Fill(_refusals, "");
        hasInit = false;
        (Config, BasicAdProvider, _fullWindow, _rewardWrapper) = (null, null, null, null);
        (BasicPreferences, AdRepository, qelAdLoadService, AdAnalysisReport, Dispatcher, AdUnitIdContext) =
            (null!, null!, null!, null!, null!, null!);
    }
}
