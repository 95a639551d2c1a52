namespace QuietPieces.Game.Ads;

/// <summary>Formats that one kind of device must not get. A row without a model means every model of its brand.</summary>
public sealed class QelAdBlackDeviceData(string brand, string model, bool banner, bool interstitial, bool reward)
{
    public string DeviceBrand => brand;

    public string DeviceModel => model;

    public bool AdBanner => banner;

    public bool AdInterstitial => interstitial;

    public bool AdReward => reward;

    public override string ToString() =>
        $"DeviceBrand: {brand}, DeviceModel: {model}, AdBanner: {banner}, AdInterstitial: {interstitial}, AdReward: {reward}";
}

/// <summary>The same for a version of the system.</summary>
public sealed class QelAdBlackOsVersionData(string os, bool banner, bool interstitial, bool reward)
{
    public string OS => os;

    public bool AdBanner => banner;

    public bool AdInterstitial => interstitial;

    public bool AdReward => reward;

    public override string ToString() => $"OS: {os}, AdBanner: {banner}, AdInterstitial: {interstitial}, AdReward: {reward}";
}

/// <summary>Decides once which rows are about this computer.</summary>
public sealed class QelAdBlackListInterceptor : IAdLoadInterceptor, IAdShowInterceptor
{
    private const string UnknownVersion = "-1";
    private readonly QelAdBlackDeviceData? _device;
    private readonly QelAdBlackOsVersionData? _version;

    public QelAdBlackListInterceptor(
        string deviceBrand, string deviceModel, string osVersion,
        List<QelAdBlackDeviceData>? devices, List<QelAdBlackOsVersionData>? versions)
    {
        (DeviceBrand, DeviceModel, OSVersion) = (Plain(deviceBrand), Plain(deviceModel), osVersion);
        if (DeviceBrand.Length > 0 && DeviceModel.Length > 0)
        {
            _device = devices?.Find(row =>
                Plain(row.DeviceBrand) == DeviceBrand && DeviceModel.StartsWith(Plain(row.DeviceModel), StringComparison.Ordinal));
        }

        if (OSVersion != UnknownVersion) _version = versions?.Find(row => Plain(row.OS) == OSVersion);
    }

    public string DeviceBrand { get; }

    public string DeviceModel { get; }

    public string OSVersion { get; }

    public bool OnAdLoadInterceptor(AdType type) => AdTypeInDeviceBlackList(type) || AdTypeInOsVersionBlackList(type);

    public bool OnAdShowInterceptor(AdType type, string adPlacement) => OnAdLoadInterceptor(type);

    public string InterceptorReason() => "Device or Os Version Intercept";

    public bool AdTypeInDeviceBlackList(AdType type) => _device is { } row && Flag(type, row.AdBanner, row.AdInterstitial, row.AdReward);

    public bool AdTypeInOsVersionBlackList(AdType type) =>
        _version is { } row && Flag(type, row.AdBanner, row.AdInterstitial, row.AdReward);

    private static bool Flag(AdType type, bool banner, bool interstitial, bool reward) => type switch
    {
        AdType.Banner => banner,
        AdType.Interstitial => interstitial,
        _ => reward,
    };

    private static string Plain(string? text) => text?.Replace(" ", "").ToLowerInvariant() ?? "";
}
