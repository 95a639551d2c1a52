namespace QuietPieces.Story;

/// <summary>What a scene tells about its player, with the fields in the order given.</summary>
internal static class StoryLog
{
    /// <summary>Through the story's own way.</summary>
    public static void Report(string eventName, params (string Key, object? Value)[] fields) =>
        ServerLog.Log(ServerLog.ES, eventName, Together(fields));

    public static void Action(string action, params (string Key, object? Value)[] fields) =>
        QelAppLogUtil.LogAppAction(action, QelAppLogUtil.PLATFORM_ES, Together(fields));

    private static Dictionary<string, object?> Together((string Key, object? Value)[] fields)
    {
        var all = new Dictionary<string, object?>(fields.Length);
        foreach (var (key, value) in fields) all[key] = value;
        return all;
    }
}
