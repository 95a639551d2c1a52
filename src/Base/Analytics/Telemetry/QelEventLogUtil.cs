namespace QuietPieces.Base.Analytics;

/// <summary>Events of what lies below the game. They say nothing of the player or the page, because it may be too early to ask.</summary>
public static class QelEventLogUtil
{
    public const int PLATFORM_ES = 1;
    public const int PLATFORM_FLURRY = 4;

    public static void LogAppAction(string action, int flags, Dictionary<string, object?> param)
    {
        QelAppLogUtil.Remember(action, flags, param);
        if ((flags & PLATFORM_ES) != 0) PmRecordKit.Log(action, param);
    }

    /// <summary>Key, value, key, value and so on.</summary>
    public static void LogAppAction(string action, int flags, params string[] list) => LogAppAction(action, flags, QelAppLogUtil.Pairs(list));

    /// <summary>For a log: a line for each field.</summary>
    public static string FormatLogContent(IReadOnlyDictionary<string, object?>? fields) =>
        fields is not { Count: > 0 } ? "NO Params!" : string.Concat(fields.Select(static f => $"{f.Key} = {f.Value}\n"));
}
