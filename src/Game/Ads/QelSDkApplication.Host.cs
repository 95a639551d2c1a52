using System.Globalization;

namespace QuietPieces.Game.Ads;

// Services, values that last, and settings.
public sealed partial class QelSDkApplication : IBasicAdProvider, IBasicPreferences, IXMaster
{
    private const string Others = "other";
    private ConfigAdunitEcpmRawMeta? matchBoundEcpm;
    private ConfigRequestEcpmRawMeta? matchAdTypeDynamicConfig;

    public void QueueOnMainThread(Action<object?> action, object? param) => Loom.QueueOnMainThread(action, param);

    public void DispatchAfter(float seconds, Action callback, string tag) => QelCoroutineUtil.DispatchAfter(seconds, callback, tag);

    public void CancelDispatchByTag(Action? callback, string tag) => QelCoroutineUtil.CancelDispatchByTag(tag);

    public string GetAFID() => QelFAppInfo.GetAFID();

    public string GetCUID() => QelFAppInfo.GetUUid();

    public string GetCUIDType() => "UUID";

    public string GetAppVer() => QelFAppInfo.GetAppVer();

    public string GetFirstLoginAppVer() => QelFAppInfo.GetFirstLoginAppVer();

    public string GetNetworkReachabilityType() => QelFAppInfo.GetNetworkReachabilityType().ToString(CultureInfo.InvariantCulture);

    public string GetEngineGameId() => QelAppCnfManager.GetInstance().Engine_App_Id;

    public string GetVerveId2() => "";

    public string GetVerveId3() => "";

    public int GetDaysAfterInstall() => QelFAppInfo.GetDaysAfterInstall();

    public string GetAttAlertStatus() => PimAdTrackingRequester.GetAttAlertStatus();

    public string GetBundleId() => PimBundleIdHelper.GetBundleId();

    public void LogFatal(string message, Exception? e) =>
        QelLog.LogFatal(QelErrorDomain.QelErrorDomain_AD, message, e, null, FatalLevel.Normal);

    public Routine? StartCoroutine(IEnumerator<Wait?> routine) => QelCoroutineUtil.StartCoroutine(routine);

    public void StopCoroutine(Routine? routine) => QelCoroutineUtil.StopCoroutine(routine);

    public List<int> GetMatchCountryBoundEcpm(AdType type)
    {
        if (type == AdType.Banner) return [10, 30];
        matchBoundEcpm ??= OfCountry<ConfigAdunitEcpmRawMeta>(static row => row.Country);
        if (matchBoundEcpm is not { } row) return new List<int> { 1 };
        string bounds = type == AdType.Interstitial ? row.EcpmInterstitial : row.EcpmReward;
        return [.. bounds.Split('|').Select(static piece => QelValueUtils.IntTryParse(piece, out int bound) ? bound : 1)];
    }

    public AdTypeDynamicConfig GetAdTypeDynamicConfig(AdType type)
    {
        matchAdTypeDynamicConfig ??= OfCountry<ConfigRequestEcpmRawMeta>(static row => row.Country);
        if (matchAdTypeDynamicConfig is not { } row) return default;
        return type switch
        {
            AdType.Interstitial => new(
                row.interstitialRequestMax, row.interstitialRequestMin, row.interstitialRequestMiddle,
                row.interstitialFloorLength, row.interstitialCeilingLength, row.interstitialRequestDownInterval,
                row.InterstitialRequestNumberMax, row.InterstitialRequestUpFloor, row.InterstitialRequestDownFloor),
            AdType.Reward => new(
                row.RewardRequestMax, row.RewardRequestMin, row.RewardRequestMiddle, row.RewardFloorLength, row.RewardCeilingLength,
                row.RewardRequestDownInterval, row.RewardRequestNumberMax, row.RewardRequestUpFloor, row.RewardRequestDownFloor),
            _ => new(
                row.BannerRequestMax, row.BannerRequestMin, row.BannerRequestMiddle, row.BannerFloorLength, row.BannerCeilingLength,
                row.BannerRequestDownInterval, row.BannerRequestNumberMax, row.BannerRequestUpFloor, row.BannerRequestDownFloor),
        };
    }

    void IBasicPreferences.SetString(string key, string value) => QelPreferences.SetString(key, value);

    string IBasicPreferences.GetString(string key, string otherwise) => QelPreferences.GetString(key, otherwise);

    void IBasicPreferences.SetInt(string key, int value) => QelPreferences.SetInt(key, value);

    int IBasicPreferences.GetInt(string key, int otherwise) => QelPreferences.GetInt(key, otherwise);

    void IBasicPreferences.SetFloat(string key, float value) => QelPreferences.SetFloat(key, value);

    float IBasicPreferences.GetFloat(string key, float otherwise) => QelPreferences.GetFloat(key, otherwise);

    bool IBasicPreferences.HasKey(string key) => QelPreferences.HasKey(key);

    void IBasicPreferences.DeleteKey(string key) => QelPreferences.DeleteKey(key);

    bool IXMaster.GetGameBoolValue(string key, bool otherwise) => QelXMaster.GameConfigBoolValue(key, otherwise);

    int IXMaster.GetGameIntValue(string key, int otherwise) => QelXMaster.GameConfigIntValue(key, otherwise);

    int[]? IXMaster.GetGameIntArrayValue(string key, int[]? otherwise) => QelXMaster.GameConfigIntArrayValue(key, otherwise);

    float IXMaster.GetGameFloatValue(string key, float otherwise) => QelXMaster.GameConfigFloatValue(key, otherwise);

    float[]? IXMaster.GetGameFloatArrayValue(string key, float[]? otherwise) => QelXMaster.GameConfigFloatArrayValue(key, otherwise);

    string IXMaster.GetGameStringValue(string key, string otherwise) => QelXMaster.GameConfigStringValue(key, otherwise);

    string[]? IXMaster.GetGameStringArrayValue(string key, string[]? otherwise) => QelXMaster.GameConfigStringArrayValue(key, otherwise);

    /// <summary>The row of the player's country, and else the one for all others.</summary>
    private static T? OfCountry<T>(Func<T, string> country) where T : class
    {
        string here = QelFAppInfo.GetCountryCode_v2();
        var rows = QelXMaster.GetRawMetas<T>();
        return rows.Find(row => country(row) == here) ?? rows.FindLast(row => country(row) == Others);
    }
}
