using System.Globalization;
using System.Text.RegularExpressions;

namespace QuietPieces.Base.Core;

/// <summary>Who plays, since when, and on what.</summary>
public static partial class QelFAppInfo
{
    private const string UserSegment = "pref_key_user_segment";
    private const string Uuid = "pref_key_uuid";
    private const string Country = "pref_key_country";
    private const string CountrySource = "pref_key_country_s";
    private const string FirstLoginLong = "qelf_first_login_time_long";

    static QelFAppInfo() => Statics.OnReset(() => IsFirstLaunch = false);

    /// <summary>No cold launch was ever counted here. The session manager makes that key, so this is asked before it exists.</summary>
    public static bool IsFirstLaunch { get; private set; }

    public static bool BoolIsEngineThread => MainThread.IsCurrent;

    public static void Init() => IsFirstLaunch = !QelPreferences.HasKey(QelFSessionMgr.ColdLaunchCount);

    /// <summary>Always three numbers.</summary>
    public static string GetAppVer() => typeof(QelFAppInfo).Assembly.GetName().Version is { } v ? $"{v.Major}.{v.Minor}.{Math.Max(0, v.Build)}" : "1.0.0";

    public static string GetMobileDeviceType() => IsPadSize() ? "pad" : "phone";

    /// <summary>Seven inches or more across.</summary>
    public static bool IsPadSize() => MathF.Sqrt((float)Screen.Width * Screen.Width + (float)Screen.Height * Screen.Height) / Screen.Dpi >= 7;

    /// <summary>Splits players into groups of chance, for life.</summary>
    public static int GetUserSegment()
    {
        if (!QelPreferences.HasKey(UserSegment)) QelPreferences.SetInt(UserSegment, Dice.Random.Next(9999));
        return QelPreferences.GetInt(UserSegment);
    }

    public static string GetUUid()
    {
        if (QelPreferences.GetString(Uuid).Length == 0) QelPreferences.SetString(Uuid, Guid.NewGuid().ToString());
        return QelPreferences.GetString(Uuid);
    }

    /// <summary>Two capital letters, found once and kept; "XX" where nobody knows.</summary>
    public static string GetCountryCode_v2()
    {
        string stored = QelPreferences.GetString(Country);
        if (!TwoLetters().IsMatch(stored))
        {
            bool sim = TwoLetters().IsMatch(Platform.Shell.SimCountry);
            stored = sim ? Platform.Shell.SimCountry : Platform.Shell.SettingCountry;
            if (!TwoLetters().IsMatch(stored)) return "XX";
            QelPreferences.SetString(Country, stored);
            QelPreferences.SetString(CountrySource, sim ? "sim" : "setting");
        }

        return stored.ToUpperInvariant();
    }

    /// <summary>Local wall clock at the very first start. Where that clock was far ahead, the days count from now on.</summary>
    public static long GetFirstLoginTimeLong()
    {
        long stored = QelPreferences.GetLong(FirstLoginLong);
        if (QelPreferences.HasKey(FirstLoginLong) && !TimeManager.IsFromWrongClock((int)(stored / QelFTimeUtils.OneDay))) return stored;
        long now = QelFTimeUtils.GetCurrentTimestamp();
        QelPreferences.SetLong(FirstLoginLong, now);
        return now;
    }

    /// <summary>0 on the first day.</summary>
    public static int GetDaysAfterInstall() =>
        Math.Max(0, (Clock.Now.Date - QelFTimeUtils.ConvertLongToDateTime(GetFirstLoginTimeLong()).Date).Days);

    public static int GetLoginDaysAbsolute() => GetDaysAfterInstall() + 1;

    public static int GetLoginDaysRelative() => QelPreferences.GetInt(QelFSessionMgr.LoginDaysCount);

    public static int GetColdStartCount() => QelPreferences.GetInt(QelFSessionMgr.ColdLaunchCount);

    /// <summary>"de", "pt", "zh-cn".</summary>
    public static string GetSystemLanguageForShort()
    {
        string language = Platform.Shell.Language.ToLowerInvariant();
        if (language.StartsWith("zh", StringComparison.Ordinal)) return language.Contains("hant") || language.EndsWith("tw") || language.EndsWith("hk") ? "zh-hk" : "zh-cn";
        int dash = language.IndexOf('-');
        return dash > 0 ? language[..dash] : language;
    }

    public static string GetTimeZone() => Clock.Now.ToString("%z", CultureInfo.InvariantCulture);

    [GeneratedRegex("^[A-Za-z]{2}$")]
    private static partial Regex TwoLetters();
}
