using System.Globalization;

namespace QuietPieces.Game.Ads;

/// <summary>Nine amounts of one day. Each is reported once when it is reached.</summary>
public static class PimDailyTotalAdsRevenueLogger
{
    private const int Milestones = 9;
    private const string Key = "daily_total_ads_revenue_us_top";
    private const string Day = "PimDailyTotalAdsRevenueLoggerLocalDaysAfterInstall";
    private const string Sum = "PimDailyTotalAdsRevenueLoggerLocalRevenueValueKey";
    private static float[]? _configArray;
    private static bool _configReady;

    static PimDailyTotalAdsRevenueLogger() => Statics.OnReset(static () => SetConfigArray(null));

    public static void InitConfigArray() => SetConfigArray(QelXMaster.GameConfigFloatArrayValue(Key));

    public static void SetConfigArray(float[]? amounts) => (_configArray, _configReady) = (amounts, DetermineConfigReady(amounts));

    public static void TryToReportAdsRevenueTop(double revenue)
    {
        if (!_configReady) return;
        if (QelPreferences.GetInt(Day) != QelFAppInfo.GetDaysAfterInstall())
        {
            QelPreferences.SetInt(Day, QelFAppInfo.GetDaysAfterInstall());
            QelPreferences.SetFloat(Sum, 0);
            for (int i = 0; i < Milestones; i++) SetHasLogged(Name(i), 0);
        }

        float sum = QelPreferences.GetFloat(Sum) + (float)revenue;
        QelPreferences.SetFloat(Sum, sum);
        for (int i = 0; i < Milestones; i++)
        {
            if (sum < _configArray![i] || HasLogged(Name(i))) continue;
            QelAppLogUtil.LogAppAction(Name(i), QelAppLogUtil.PLATFORM_AF | QelAppLogUtil.PLATFORM_FIREBASE);
            SetHasLogged(Name(i), 1);
        }
    }

    public static bool HasLogged(string key) => QelPreferences.GetInt(key) > 0;

    public static void SetHasLogged(string key, int value) => QelPreferences.SetInt(key, value);

    /// <summary>The smallest amount is that of the top 90 %.</summary>
    private static string Name(int i) => $"{Key}_{Milestones - i}0";

    private static bool DetermineConfigReady(float[]? amounts)
    {
        if (amounts is not { Length: Milestones }) return false;
        for (int i = 1; i < Milestones; i++)
        {
            if (amounts[i] <= amounts[i - 1]) return false;
        }

        return true;
    }
}

/// <summary>Adds up what is too little to report by itself.</summary>
public static class PimPhaseTotalAdsRevenueLogger
{
    private const string Sum = "PimPhaseTotalAdsRevenueLoggerLocalRevenueValueKey";
    private const float Threshold = 0.01f;

    public static void TryToReportAdsRevenuePhase(double revenue) => TryToReport(AddRevenue(revenue), Threshold);

    public static void TryToReport(float total, float threshold)
    {
        if (total < threshold) return;
        QelAppLogUtil.LogAppAction("adrev_001", QelAppLogUtil.PLATFORM_FIREBASE, "value",
            ((decimal)total).ToString(CultureInfo.InvariantCulture), "currency", "USD");
        QelPreferences.SetFloat(Sum, 0);
    }

    private static float AddRevenue(double revenue)
    {
        float sum = QelPreferences.GetFloat(Sum) + (float)revenue;
        if (revenue > 0) QelPreferences.SetFloat(Sum, sum);
        return sum;
    }
}
