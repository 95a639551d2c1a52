namespace QuietPieces.Game.Ads;

/// <summary>A provider of adverts. The layer calls nothing else of a provider.</summary>
public interface IMediationSdk
{
    /// <summary>Two capital letters, or empty.</summary>
    string CountryCode { get; }

    /// <summary>In units of the canvas.</summary>
    float BannerHeight { get; }

    /// <summary>Calls back once, from any thread.</summary>
    void Start(string key, string userId, bool verbose, Action<bool> initialised);

    /// <summary>Hears of everything that happens to an advert from now on.</summary>
    void Listen(IMediationListener listener);

    void SetHasUserConsent(bool granted);

    /// <summary>Given to the unit with its next load.</summary>
    void SetExtraParameter(AdType type, string unit, string key, string value);

    /// <summary>The same for things that never leave the computer.</summary>
    void SetLocalExtraParameter(AdType type, string unit, string key, object? value);

    void Load(AdType type, string unit);

    bool IsReady(AdType type, string unit);

    /// <summary>For a banner: again, after it was hidden.</summary>
    void Show(AdType type, string unit, string placement);

    /// <summary>At the bottom centre, with nothing behind it. It loads by itself.</summary>
    void CreateBanner(string unit);

    void StopBannerRefresh(string unit);

    void SetBannerPlacement(string unit, string placement);

    void HideBanner(string unit);

    void DestroyBanner(string unit);
}

/// <summary>What a provider tells. Any thread.</summary>
public interface IMediationListener
{
    void RequestStarted(AdType type, string unit);

    void Loaded(AdType type, MediationAd ad);

    void LoadFailed(AdType type, string unit, MediationError error);

    void Displayed(AdType type, MediationAd ad);

    void DisplayFailed(AdType type, MediationAd ad, MediationError error);

    void Clicked(AdType type, MediationAd ad);

    void RevenuePaid(AdType type, MediationAd ad);

    void ReceivedReward(MediationAd ad, string label, int amount);

    void Hidden(AdType type, MediationAd ad);
}

/// <summary>One advert, in the provider's own words.</summary>
public sealed class MediationAd
{
    public required string Unit { get; init; }

    public string Format { get; init; } = "";

    public string Network { get; init; } = "";

    public string NetworkPlacement { get; init; } = "";

    public string Placement { get; init; } = "";

    public string Creative { get; init; } = "";

    /// <summary>In dollars. 0 or less: unknown.</summary>
    public double Revenue { get; init; }

    public string RevenuePrecision { get; init; } = "";

    public string Dsp { get; init; } = "";
}

public sealed class MediationError(int code, string message)
{
    public int Code => code;

    public string Message => message;

    public int NetworkCode { get; init; }

    public string NetworkMessage { get; init; } = "";

    public string FailureInfo { get; init; } = "";
}
