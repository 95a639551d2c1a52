namespace QuietPieces.Game.Analytics;

public readonly record struct AppEvent(string Action, int Flags, IReadOnlyDictionary<string, object?> Fields);

/// <summary>Takes the events of the game. Until a channel exists they stay in memory, the newest thousand of them.</summary>
public static class QelAppLogUtil
{
    public const int PLATFORM_ES = 1;
    public const int PLATFORM_AF = 2;
    public const int PLATFORM_FLURRY = 4;
    public const int PLATFORM_FIREBASE = 8;
    private static CycleArray<AppEvent> _events = new(1000);

    static QelAppLogUtil() => Statics.OnReset(() => _events = new CycleArray<AppEvent>(1000));

    /// <summary>The newest first.</summary>
    public static IEnumerable<AppEvent> Events => _events;

    public static void LogAppAction(string action, int flags, Dictionary<string, object?> param) => _events.Add(new AppEvent(action, flags, param));

    /// <summary>Key, value, key, value and so on.</summary>
    public static void LogAppAction(string action, int flags, params string[] list)
    {
        var param = new Dictionary<string, object?>();
        for (int i = 0; i + 1 < list.Length; i += 2) param[list[i]] = list[i + 1];
        if (list.Length % 2 != 0) QelLog.LogFatal(QelErrorDomain.QelErrorDomain_DPLogger, "The count of params should be even number!", FatalLevel.Normal);
        LogAppAction(action, flags, param);
    }

    /// <summary>For the comparison of settings.</summary>
    public static void ABLogAppAction(string action, int value) => LogAppAction(action, 0, new Dictionary<string, object?> { ["value"] = value });

    public static void ABLogFeatureAction(string featureId, string action, int value) => LogAppAction(action, 0, new Dictionary<string, object?> { ["feature"] = featureId, ["value"] = value });

    /// <summary>Says on which page something happened: the main page, the list opened from it, and the topmost one.</summary>
    public static void PageInfo(Dictionary<string, object?>? param)
    {
        if (param is null) return;
        var pages = MgrUI.instance.GetPageStacks();
        param["page_1"] = (pages.FindLast(static page => page.IsLevel1Page()) ?? PageSourceType.Unknown).Name;
        param["page_2"] = pages.Count > 1 && pages[1].IsLevel2Page() ? pages[1].Name : "null";
        param["current_page"] = QelNavigationSingle.singleton().GetCurrentPageName().Name;
    }
}
