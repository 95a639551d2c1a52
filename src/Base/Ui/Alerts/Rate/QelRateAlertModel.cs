namespace QuietPieces.Base.Ui;

/// <summary>The question whether the player likes the game: its texts, and whether it is time to ask.</summary>
public sealed class QelRateAlertModel : BaseAlertModel
{
    public const string kAlertShowCount = "setting_rate_alert_count";

    /// <summary>The day of the last question. A setting of the same name says how many days lie between two.</summary>
    public const string kRateAlertInterval = "setting_rate_alert_interval";
    public const string kIsCommented = "kisRateAlertShown";
    public const string kStarCount = "rate_alert_star_count";
    private const int AllStars = 5;
    private string title = "";
    private string content = "";
    private string cancelTitle = "";
    private string nextTitle = "";
    private readonly string urlPrivacy = QelXMaster.GameConfigStringValue("setting_rate_alert_android_url");

    public QelRateAlertModel(PageSourceType pageSourceType, PopupOccasion occasion = PopupOccasion.Other, bool isNowShow = false) : base(pageSourceType, occasion, isNowShow)
    {
        AskForStars(contentId: 109001);
        nextTitle = QelLanguage.GetTextWithId(109005, "5-Star");
    }

    public static int GetStarCount() => QelPreferences.GetInt(kStarCount);

    public static void SetStarCount(int count) => QelPreferences.SetInt(kStarCount, count);

    public static int GetAlertShowCount() => QelPreferences.GetInt(kAlertShowCount);

    public static void SetAlertShowCount(int count) => QelPreferences.SetInt(kAlertShowCount, count);

    public static void OnRateAlertShow()
    {
        QelPreferences.SetInt(kRateAlertInterval, TimeManager.GetCurrentDay());
        SetAlertShowCount(GetAlertShowCount() + 1);
    }

    /// <summary>Asked after a certain picture of the day, not too often, and never again after five stars.</summary>
    public static bool IsShowAlert()
    {
        if (QelPreferences.GetInt(kIsCommented) == 1 || !QelXMaster.GameConfigBoolValue("setting_rate_alert_switch")) return false;
        if (GetAlertShowCount() >= QelXMaster.GameConfigIntValue("setting_rate_alert_times")) return false;
        int last = QelPreferences.GetInt(kRateAlertInterval);
        int interval = QelXMaster.GameConfigIntValue(kRateAlertInterval);
        if (last != 0 && TimeManager.GetCurrentDay() - last < interval && !TimeManager.IsFromWrongClock(last)) return false;
        return GameHooks.FinishedToday() == QelXMaster.GameConfigIntValue("setting_rate_alert_trigger_time");
    }

    /// <summary>The texts for the stars that the player just gave.</summary>
    public void ReloadData()
    {
        if (GetStarCount() < AllStars)
        {
            AskForStars(contentId: 109009);
            return;
        }

        title = QelLanguage.GetTextWithId(109002, "Thanks! I like you too!");
        content = QelLanguage.GetTextWithId(109003, "There’s no better way to share your love than giving us a 5-Star.");
        cancelTitle = QelLanguage.GetTextWithId(109004, "No thanks");
        nextTitle = QelLanguage.GetTextWithId(109005, "5-Star");
    }

    public string GetTitle() => title;

    public string GetContent() => content;

    public string GetCancelTitle() => cancelTitle;

    public string GetNextTitle() => nextTitle;

    public string GetUrlPrivacy() => urlPrivacy;

    private void AskForStars(int contentId)
    {
        title = QelLanguage.GetTextWithId(109000, "Do you enjoy the game?");
        content = QelLanguage.GetTextWithId(contentId);
        cancelTitle = QelLanguage.GetTextWithId(109004, "No thanks");
    }
}
