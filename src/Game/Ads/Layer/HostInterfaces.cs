namespace QuietPieces.Game.Ads;

/// <summary>What the layer asks of the game around it.</summary>
public interface IBasicAdProvider
{
    /// <summary>Any thread. Keeps the order, never runs inside the call.</summary>
    void QueueOnMainThread(Action<object?> action, object? param);

    void DispatchAfter(float seconds, Action callback, string tag);

    /// <summary>All that carry the tag, whatever their action.</summary>
    void CancelDispatchByTag(Action? callback, string tag);

    string GetAFID();

    string GetCUID();

    string GetCUIDType();

    string GetAppVer();

    string GetFirstLoginAppVer();

    /// <summary>A number as text.</summary>
    string GetNetworkReachabilityType();

    string GetEngineGameId();

    string GetVerveId2();

    string GetVerveId3();

    int GetDaysAfterInstall();

    string GetAttAlertStatus();

    string GetBundleId();

    void LogFatal(string message, Exception? e);

    Routine? StartCoroutine(IEnumerator<Wait?> routine);

    void StopCoroutine(Routine? routine);

    /// <summary>The bounds between the price tiers in the player's country.</summary>
    List<int> GetMatchCountryBoundEcpm(AdType type);

    AdTypeDynamicConfig GetAdTypeDynamicConfig(AdType type);
}

/// <summary>Values that last.</summary>
public interface IBasicPreferences
{
    void SetString(string key, string value);

    string GetString(string key, string otherwise);

    void SetInt(string key, int value);

    int GetInt(string key, int otherwise);

    void SetFloat(string key, float value);

    float GetFloat(string key, float otherwise);

    bool HasKey(string key);

    void DeleteKey(string key);
}

/// <summary>The game's settings, to be read only.</summary>
public interface IXMaster
{
    bool GetGameBoolValue(string key, bool otherwise);

    int GetGameIntValue(string key, int otherwise);

    int[]? GetGameIntArrayValue(string key, int[]? otherwise);

    float GetGameFloatValue(string key, float otherwise);

    float[]? GetGameFloatArrayValue(string key, float[]? otherwise);

    string GetGameStringValue(string key, string otherwise);

    string[]? GetGameStringArrayValue(string key, string[]? otherwise);
}

public interface IAdLoadInterceptor
{
    /// <summary>True: it isn't loaded.</summary>
    bool OnAdLoadInterceptor(AdType type);
}

public interface IAdShowInterceptor
{
    /// <summary>True: it isn't shown.</summary>
    bool OnAdShowInterceptor(AdType type, string adPlacement);

    /// <summary>What the report of a refusal says.</summary>
    string InterceptorReason();
}

/// <summary>Takes everything that happens to adverts to one place where it is counted.</summary>
public interface IAdAnalysisReporter : QelAdListener, QelAdRevenueListener, QelRewardedAdListener, QelAdRequestStartedListener
{
    /// <summary>Each load, with what caused it.</summary>
    void OnAdRequest(string requestSource, string adUnitId, AdType type);

    /// <summary>Nothing refused it. Whether one is ready shows next.</summary>
    void OnAdWillShow(string adPlacement, AdType type);

    /// <summary>Once, when it is added.</summary>
    void Init();
}

/// <summary>How the asked price may move for one type in one country. All zero: it isn't set.</summary>
public readonly record struct AdTypeDynamicConfig(
    float requestPriceMax, float requestPriceMin, float requestPriceMiddle, float floorLength, float ceilingLength, float priceDownInterval,
    int RequestNumberMax, float RequestUpFloor, float RequestDownFloor);
