namespace QuietPieces.Base.Core;

public static partial class QelFAppInfo
{
    private const string EmptyId = "00000000-0000-0000-0000-000000000000";
    private const string AttributionId = "QelAppInfoAFIDKey";
    private static readonly char[] ModelBreaks = [',', ' ', '-'];

    public static string GetIdentifier() => "quietpieces";

    public static int GetVersionCode_v2() => Platform.Shell.VersionCode;

    public static string GetOSVersion() => Platform.Shell.OsText;

    public static string GetOSVersionWithoutSDK() => GetOSVersion().Split('/')[0];

    public static int GetAndroidSDKAPILevel() => Platform.Shell.ApiLevel;

    public static string GetCpuType() => Platform.Shell.CpuName;

    public static string GetDeviceModel() => Platform.Shell.DeviceModel;

    /// <summary>The first word of the model.</summary>
    public static string GetDeviceBrand() => GetDeviceModel().Split(ModelBreaks)[0];

    /// <summary>In MB.</summary>
    public static int GetMemSize() => (int)(Platform.Shell.Memory.Total >> 20);

    /// <summary>In seconds.</summary>
    public static double GetTimeZoneOffset() => (Clock.Now - Clock.UtcNow).TotalSeconds;

    /// <summary>What kind of machine this is, as the collectors name it.</summary>
    public static string GetSystem() => "desktop";

    public static string GetDeviceType() => "Desktop";

    /// <summary>0 mobile, 1 wifi or a cable, 2 none.</summary>
    public static int GetNetworkReachabilityType() => Platform.Shell.Network switch
    {
        Reachability.Mobile => 0,
        Reachability.Local => 1,
        _ => 2,
    };

    public static string GetNetworkType_v2() => GetNetworkReachabilityType() switch
    {
        0 => "mobile",
        1 => "wifi",
        _ => Unknown,
    };

    /// <summary>No computer hands one out, and none is collected.</summary>
    public static string GetGaid() => "";

    /// <summary>Found once and kept: the advertising id, and where there is none, the install's own.</summary>
    public static string GetAFID()
    {
        string stored = QelPreferences.GetString(AttributionId);
        if (!GAIDIsEmpty(stored)) return stored;
        string id = GAIDIsEmpty(GetGaid()) ? GetUUid() : GetGaid();
        QelPreferences.SetString(AttributionId, id);
        return id;
    }

    public static bool GAIDIsEmpty(string gaid) => gaid.Length == 0 || gaid == EmptyId;

    /// <summary>"unknown" where the settings don't say.</summary>
    public static string GetCountryCodeFromSetting() => Known(Platform.Shell.SettingCountry);

    public static string GetCountryCodeFromSim() => Known(Platform.Shell.SimCountry);

    private static string Known(string country) => country.Length == 0 ? Unknown : country;
}
