namespace QuietPieces.Game.Notifications;

public enum LocalPushAuthPopOccasion
{
    FinishPic,
    ThumbsUp,
}

// Whether the player wants notifications: asked seldom, and never twice on a day.
public static partial class LocalPushHandler
{
    private const string AskedCount = "LocalPushHandlerAlreadyShowAuthPopCount", AskedDay = "LocalPushHandlerLastShowAuthPopDay";
    private const string EntranceDay = "LocalPushHandlerLastShowEntranceDay", ReportDay = "LocalPushHandlerReportPushPermissionDay";
    private const string Owed = "LocalPushHandlerOwedAuthPop";
    internal const string AskingFeature = "feature-7v6e1gwt2";
    private const int InAppAlert = 2;

    private static bool MayAsk => IsLocalPushOpen && IsRefused && TimeManager.IsNewDay(QelPreferences.GetInt(AskedDay))
        && QelPreferences.GetInt(AskedCount) < QelXMaster.GameConfigIntValue("color_push_popup_maxtime");

    private static bool IsRefused =>
        LocalPushNativeTool.LocalPushAuthorizationStatus() == LocalPushNativeTool.LocalPushAuthorizationStatusOff;

    /// <summary>Notes that it is time to ask. The question comes when it has its turn.</summary>
    public static void ShowPushAlert(LocalPushAuthPopOccasion occasion)
    {
        if (!MayAsk) return;
        var (every, count) = occasion == LocalPushAuthPopOccasion.FinishPic
            ? (QelXMaster.GameConfigIntValue("color_push_request_picfinish"), QelDataReportSave.GetTotalCompleteCount())
            : (QelXMaster.GameConfigIntValue("color_push_request_thumbsup"), QelDataReportSave.GetTotalThumbsUpCount());
        if (every < 1 || count % every != 0) return;
        QelPreferences.SetInt(Owed, 1 + (int)occasion);
        Turns.Ask();
    }

    public static bool AskIfOwed()
    {
        int owed = QelPreferences.GetInt(Owed);
        if (owed < 1 || !MayAsk) return false;
        QelPreferences.SetInt(Owed, 0);
        QelPreferences.SetInt(AskedDay, TimeManager.GetCurrentDay());
        QelPreferences.SetInt(AskedCount, QelPreferences.GetInt(AskedCount) + 1);
        ShowAuthPop((LocalPushAuthPopOccasion)(owed - 1));
        return true;
    }

    /// <summary>True also notes that the entrance was shown today.</summary>
    public static bool ShouldShowLocalPushAlertInToday()
    {
        int interval = QelXMaster.GameConfigIntValue("push_request_interval_days"), last = QelPreferences.GetInt(EntranceDay);
        if (!IsLocalPushOpen || !IsRefused || !QelXMaster.GameConfigBoolValue("push_request_entrance_switch")) return false;
        if (interval < 1 || QelFAppInfo.GetColdStartCount() < 2 || (TimeManager.GetCurrentDay() - interval < last && !TimeManager.IsFromWrongClock(last))) return false;
        QelPreferences.SetInt(EntranceDay, TimeManager.GetCurrentDay());
        return true;
    }

    public static void ReportPushPermissionToAb()
    {
        if (LocalPushNativeTool.LocalPushAuthorizationStatus() != LocalPushNativeTool.LocalPushAuthorizationStatusOn
            || !TimeManager.IsFirstToday(ReportDay)) return;
        QelAppLogUtil.ABLogAppAction("push_permission", 1);
    }

    internal static void ShowAuthPop(LocalPushAuthPopOccasion occasion)
    {
        QelAppLogUtil.ABLogFeatureAction(AskingFeature, "request_popup_show", 1);
        if (QelXMaster.GameConfigIntValue("color_push_request_ui", 1) != InAppAlert)
        {
            LocalPushNativeTool.ShowPushAlert(
                QelLanguage.GetTextWithId(117013, "Daily New Picture Notification"),
                    QelLanguage.GetTextWithId(117014, "Click OK to hear about new pictures."),
                QelLanguage.GetTextWithId(117015, "OK"), QelLanguage.GetTextWithId(117016, "Don't Allow"), allowed =>
                    ReportClickEvents(occasion, allowed));
            return;
        }

        new StandardAlertBuilder(PageSourceType.LocalPushAuthAlert, occasion == LocalPushAuthPopOccasion.FinishPic
            ? PopupOccasion.ReplayAnimationFinish : PopupOccasion.Other)
            .SetImageMeta("ResArt/Image/Other/imgNotifyAlert", ImagePaddingType.Top0)
            .SetTitleMeta(QelLanguage.GetTextWithId(117019, "A reminder now and then?"))
            .SetContentMeta(QelLanguage.GetTextWithId(117020, "On some evenings, when a picture waits. You can switch it off in the settings."))
            .SetVerticalButtonBuilders(
                new ButtonBuilder().SetText(QelLanguage.GetTextWithId(117021, "Yes, please")).SetButtonStyle(ButtonStyle.Highlight)
                    .SetOnCLick(Agree))
            .SetCloseButtonBuilder(
                new ButtonBuilder().SetButtonStyle(ButtonStyle.Close).SetIconColor(Tokens.Ink)
                    .SetOnCLick(() => ReportClickEvents(occasion, false)))
            .Build();

        void Agree()
        {
            ReportClickEvents(occasion, true);
            LocalPushNativeTool.GotoSettings();
            StandardAlert.Close();
        }
    }

    private static void ReportClickEvents(LocalPushAuthPopOccasion occasion, bool allowed)
    {
        if (allowed) QelAppLogUtil.ABLogFeatureAction(AskingFeature, "request_popup_click", 1);
        ReportAnswer(allowed, occasion == LocalPushAuthPopOccasion.FinishPic ? "finishpic" : "thumbsup");
    }

    internal static void ReportAnswer(bool allowed, string source) => QelAppLogUtil.LogAppAction(
        "push_permission_popup", QelAppLogUtil.PLATFORM_ES, "push_permission_button_click", allowed ? "on"
            : "off", "push_request_sources", source);
}
