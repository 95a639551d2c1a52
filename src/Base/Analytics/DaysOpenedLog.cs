namespace QuietPieces.Base.Analytics;

/// <summary>Tells that the player came on the first, the second and the seventh day. Each once.</summary>
public static class DaysOpenedLog
{
    private const string kAFLastLoginDaysAbsolute = "kAF_Last_Login_Days_Absolute";

    public static void LogOpenAppLoginDays()
    {
        int day = QelFAppInfo.GetLoginDaysAbsolute();
        if (day == QelPreferences.GetInt(kAFLastLoginDaysAbsolute)) return;
        QelPreferences.SetInt(kAFLastLoginDaysAbsolute, day);
        string? name = day switch { 1 => "first_day_open", 2 => "second_day_open", 7 => "seven_day_open", _ => null };
        if (name is not null) QelAppLogUtil.LogAppAction(name, QelAppLogUtil.PLATFORM_AF | QelAppLogUtil.PLATFORM_FIREBASE);
    }
}
