/*
 * Carries the game's services and settings into the advert layer. The nested Builder writes them
 * through the private setters, each call returning the builder for the next. InitSdk uses the
 * mediation SDK, key and user at once, and SetUp reads the rest later on the main thread, so all
 * must be set before InitSdk is called.
 */
namespace QuietPieces.Game.Ads;

/// <summary>All that the layer is given when it starts.</summary>
public sealed class QelAdSdkInitConfig(string sdkKey)
{
    /// <summary>Reads the settings for trying things out.</summary>
    public bool IsDebugProduct { get; private set; }

    public string sdkKey { get; } = sdkKey;

    public string userID { get; private set; } = "";

    public bool verboseLoggingEnable { get; private set; }

    /// <summary>Where verdicts on players come from. Empty: no service is asked.</summary>
    public string RiskUrl { get; private set; } = "";

    /// <summary>
    /// Has no default: InitSdk calls Start on it straight away.
    /// </summary>
    public IMediationSdk MediationSdk { get; private set; } = null!;

    /// <summary>
    /// Needed as soon as the provider has started, because the set-up itself is queued through it.
    /// </summary>
    public IBasicAdProvider BasicAdProvider { get; private set; } = null!;

    public IBasicPreferences BasicPreferences { get; private set; } = null!;

    public IXMaster IXMaster { get; private set; } = null!;

    /// <summary>
    /// Null counts as no gates. SetUp takes the gates over one by one, so a gate put into this list
    /// afterwards isn't asked; the same holds for ShowInterceptors.
    /// </summary>
    public List<IAdLoadInterceptor>? LoadInterceptors { get; private set; }

    public List<IAdShowInterceptor>? ShowInterceptors { get; private set; }

    /// <summary>
    /// SetUp walks this without a null check, unlike the gates: no reporters means an empty list.
    /// </summary>
    public List<IAdAnalysisReporter> Reporters { get; private set; } = [];

    public sealed class Builder(string sdkKey)
    {
        private readonly QelAdSdkInitConfig _config = new(sdkKey);

        public Builder SetIsDebugProduct(bool debug) => Set(_config.IsDebugProduct = debug);

        public Builder SetUserId(string id) => Set(_config.userID = id);

        public Builder SetVerboseLogging(bool verbose) => Set(_config.verboseLoggingEnable = verbose);

        public Builder SetRiskUrl(string url) => Set(_config.RiskUrl = url);

        public Builder SetMediationSdk(IMediationSdk sdk) => Set(_config.MediationSdk = sdk);

        public Builder SetBasicAdProvider(IBasicAdProvider provider) => Set(_config.BasicAdProvider = provider);

        public Builder SetBasicPreferences(IBasicPreferences preferences) => Set(_config.BasicPreferences = preferences);

        public Builder SetIXMaster(IXMaster settings) => Set(_config.IXMaster = settings);

        public Builder SetAdReporter(List<IAdAnalysisReporter> reporters) => Set(_config.Reporters = reporters);

        public Builder SetAdLoadInterceptors(List<IAdLoadInterceptor> interceptors) => Set(_config.LoadInterceptors = interceptors);

        public Builder SetAdShowInterceptors(List<IAdShowInterceptor> interceptors) => Set(_config.ShowInterceptors = interceptors);

        /// <summary>The object itself: what is set later reaches all who have it.</summary>
        public QelAdSdkInitConfig Build() => _config;

        /// <summary>
        /// The argument is there only to let an assignment stand as an expression. The property is
        /// already written when this runs.
        /// </summary>
        private Builder Set(object? _) => this;
    }
}
