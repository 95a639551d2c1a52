namespace QuietPieces.Base.Ui;

/// <summary>What players answer when they are asked for stars, by how often they had been asked.</summary>
public static class QelRateAlertLog
{
    private static int Times => QelRateAlertModel.GetAlertShowCount();

    private static int Stars => QelRateAlertModel.GetStarCount();

    public static void AlertShowLog()
    {
        Send("Rate_alert_page_show_", "rate_alert_page", "1");
        Own("rate_alert_page_show");
    }

    public static void AlertCancelLog()
    {
        if (Stars < 5) Send("Rate_page_click_", "rate_page", "cancel");
        else Send("5_stars_page_click_", "5_stars_page", "cancel");
    }

    public static void StarsClickLog()
    {
        Send("Rate_page_click_", "rate_page", $"{Stars}");
        Send("Rate_alert_page_show_", Stars < 5 ? "feedback_page" : "5_stars_page", "1");
        Own("rate_page_click", "star", $"{Stars}");
    }

    public static void Stars5BtnClickLog()
    {
        Send("5_stars_page_click_", "5_stars_page", "5_stars");
        Own("5_star_jump_click");
    }

    private static void Send(string action, string key, string value) => QelAppLogUtil.LogAppAction(action + Times, QelAppLogUtil.PLATFORM_FLURRY, key, value);

    private static void Own(string action, params string[] more) => QelAppLogUtil.LogAppAction(action, QelAppLogUtil.PLATFORM_ES, ["rate_times", $"{Times}", .. more]);
}
