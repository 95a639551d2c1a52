namespace QuietPieces.Base.Analytics;

/// <summary>Events that belong to no single page.</summary>
public static class GlobalReport
{
    /// <summary>By the button, or by a second click on the open tab.</summary>
    public static void OnBackToTopClick(bool isClick)
    {
        var fields = new Dictionary<string, object?>();
        QelAppLogUtil.PageInfo(fields);
        fields["backtotop_type"] = isClick ? "backtotop_button" : "tab";
        QelAppLogUtil.LogAppAction("backtotop_click", QelAppLogUtil.PLATFORM_ES, fields);
    }
}
