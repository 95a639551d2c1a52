namespace QuietPieces.Game.Boot;

/// <summary>Older versions kept the player's values in the engine's store.</summary>
public sealed class PlayerPrefsUpgrade : QelUpgradeHelper
{
    private const string Migrated = "perfs_migrated";
    private static readonly string[] Texts =
    [
        "QelDataReportSave_LastEnterPictureInfo", "QelDataReportSave_LastEndPictureInfo", "pref_key_country", "pref_key_country_s", "pref_key_uuid", "pref_key_ads_id",
        "qelf_pref_key_first_login_time", "qelf_pref_key_first_login_app_ver", "qelf_first_login_time_long", "qelf_device_id", "ss_pref_key_session_end_time",
        "first_session_total_time", "ss_pref_key_first_session_end_time", "first_session_start_time", "AbconfigId", "ServerLocalTimeStamp", "lastActiveTime",
        "lastRequestTime", "QelXMasterApplicationVersionKey",
    ];

    private static readonly string[] Numbers =
    [
        "DataReportSave_today_enter", "DataReportSave_today_complete", "DataReportSave_total_enter", "DataReportSave_total_complete", "pref_key_user_segment",
        "qelf_cold_launch_count", "qelf_login_days_count", "FirstClickSurvey", "AbtestCode", "UpdateStatusCode", "UserSegment", "QelXMasterSyncAssetDataSuccKey",
        "QelRemoteConfigManagerUpdateCodeKey", "QelAbTestPrefIsTestUser", "PropManager_LocalPropCountKey", "setting_rate_alert_count", "setting_rate_alert_interval",
        "rate_alert_star_count", "kisRateAlertShown", "today_last_save_db_day",
    ];

    private static readonly string[] SurveyNumbers =
    [
        "TodaySurveyRewardCount", "TodaySurveyBasicQuestionCount", "TodaySurveyManagerStatusSave10000", "TodaySurveyManagerStatusSave10001",
        "TodaySurveyManagerStatusSave10002", "TodaySurveyManagerStatusSave10003",
    ];

    public override string GetIdentify() => nameof(PlayerPrefsUpgrade);

    public override IReadOnlyList<Action> GetUpgradeActions() => [PlayerPrefsToQelPlayerPrefs, UserSurveyMigration];

    private static void PlayerPrefsToQelPlayerPrefs()
    {
        if (QelPreferences.HasKey(Migrated) || !Stores.Engine.Has(QelFSessionMgr.ColdLaunchCount)) return;
        QelPreferences.MigratePrefsData(Texts, [.. Numbers, QelFAppInfo.PREF_KEY_APP_FOCUS_COUNT_TODAY], ["today_last_get_Date_time"]);
        QelPreferences.SetInt(Migrated, 1);
    }

    private static void UserSurveyMigration() => QelPreferences.MigratePrefsData(["BasicSurveyAnswerDict"], SurveyNumbers, []);
}
