using System.Globalization;

namespace QuietPieces.Base.Core;

public static partial class QelFAppInfo
{
    private const string FirstLoginTime = "qelf_pref_key_first_login_time";
    private const string FirstLoginAppVer = "qelf_pref_key_first_login_app_ver";

    /// <summary>The counter of today's returns to the game.</summary>
    public static string PREF_KEY_APP_FOCUS_COUNT_TODAY => "qelf_login_count_day_" + Clock.Now.ToString("yyyyMMdd", CultureInfo.InvariantCulture);

    /// <summary>UTC of the very first start.</summary>
    public static string GetFirstLoginTime()
    {
        if (!QelPreferences.HasKey(FirstLoginTime)) QelPreferences.SetString(FirstLoginTime, Clock.UtcNow.ToString("yyyy-MM-dd'T'HH:mm:ss'Z'", CultureInfo.InvariantCulture));
        return QelPreferences.GetString(FirstLoginTime);
    }

    /// <summary>The version that was first started here.</summary>
    public static string GetFirstLoginAppVer()
    {
        if (!QelPreferences.HasKey(FirstLoginAppVer)) QelPreferences.SetString(FirstLoginAppVer, GetAppVer());
        return QelPreferences.GetString(FirstLoginAppVer);
    }

    /// <summary>Tells a fresh install from an upgrade. The engine's store has a key of the same name, with a meaning of its own.</summary>
    public static bool IsNewUserOnMainThread()
    {
        if (!Stores.Engine.Has(FirstLoginAppVer)) Stores.Engine.Set(FirstLoginAppVer, GetAppVer());
        return Stores.Engine.GetString(FirstLoginAppVer, "") == GetAppVer();
    }

    /// <summary>Local wall clock of the very first start.</summary>
    public static DateTime GetFirstLoginDateTime() => QelFTimeUtils.ConvertLongToDateTime(GetFirstLoginTimeLong());

    public static bool IsFirstDay() => GetDaysAfterInstall() == 0;

    public static bool IsAppFirstFocusToday() => QelPreferences.GetInt(PREF_KEY_APP_FOCUS_COUNT_TODAY) < 2;
}
