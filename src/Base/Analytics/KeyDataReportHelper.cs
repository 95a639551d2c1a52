namespace QuietPieces.Base.Analytics;

/// <summary>Tells when a player first did something so and so often. The numbers stand in the settings, and each is told once.</summary>
public static class KeyDataReportHelper
{
    private const int Channels = QelAppLogUtil.PLATFORM_AF | QelAppLogUtil.PLATFORM_FIREBASE;
    private const string RewardClicks = "KeyAFDataReportHelperAdRewardClick";
    private const string Interstitials = "KeyAFDataReportHelperDataAfInterstitial";

    public static void CheckToReportHintUse(int hintsUsed) =>
        CheckThenReport("KeyAFDataReportHelperDataAfHintUs", "data_af_hint_use_", hintsUsed, Steps("data_af_hint_use", 1, 2, 3));

    /// <summary>Counts by itself.</summary>
    public static void CheckToReportRewardClick() => CheckThenReport(
        "KeyAFDataReportHelperDataAfRewardClick", "data_af_reward_click_", QelPreferences.IncreaseInt(RewardClicks), Steps("data_af_reward_click", 1, 2, 3));

    /// <summary>Counts by itself.</summary>
    public static void CheckToReportInterstitial()
    {
        int shown = QelPreferences.IncreaseInt(Interstitials);
        CheckThenReport(Interstitials, "data_af_interstitial_", shown, Steps("data_af_interstitial", 1, 2, 3));
        CheckReportOnFirstDay("KeyAFDay0LastIntersitialCount", "day0_af_interstitial_", shown, Steps("data_af_interstitial_day0", 1, 2, 3));
    }

    public static void CheckToReportPicComplete(int completedPicCount) =>
        CheckThenReport("KeyAFDataReportHelperDataAfPicComplete", "data_af_pic_complete_", completedPicCount, Steps("data_af_pic_complete", 1, 2));

    public static void CheckToReportPieceIncrease(int completePicCount) =>
        CheckThenReport("KeyAFDataReportHelperDataAfPicPieceCount", "data_af_piece_", completePicCount, Steps("data_af_piece", 1, 2, 10, 20, 50));

    /// <summary>In seconds, ever.</summary>
    public static void CheckToReportPaintDuration(int paintDuration)
    {
        CheckThenReport("KeyAFDataReportHelperDataAfDuration", "data_af_duration_", paintDuration, Steps("data_af_duration", 600, 900, 1200));
        CheckReportOnFirstDay("KeyAFDay0LastDuration", "day0_af_duration_", paintDuration, Steps("data_af_duration_day0", 600, 900, 1200));
    }

    /// <summary>Each step for itself, so one that is added later is told, too.</summary>
    public static void CheckThenReport(string savedKey, string eventKey, int currentValue, int[] configArray)
    {
        foreach (int step in configArray)
        {
            if (currentValue < step || QelPreferences.HasKey(savedKey + step)) continue;
            QelAppLogUtil.LogAppAction(eventKey + step, Channels);
            QelPreferences.SetInt(savedKey + step, 1);
        }
    }

    /// <summary>Steps that go up, on the day of the install.</summary>
    public static void CheckReportOnFirstDay(string savedKey, string eventKey, int currentValue, int[] configArray)
    {
        if (!QelFAppInfo.IsFirstDay()) return;
        int last = QelPreferences.GetInt(savedKey);
        foreach (int step in configArray)
        {
            if (step <= last) continue;
            if (currentValue < step) return;
            QelAppLogUtil.LogAppAction(eventKey + step, Channels);
            QelPreferences.SetInt(savedKey, step);
        }
    }

    private static int[] Steps(string key, params int[] usual) => QelXMaster.GameConfigIntArrayValue(key, usual) ?? usual;
}
