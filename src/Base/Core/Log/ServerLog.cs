namespace QuietPieces.Base.Core;

/// <summary>The story's way to the events.</summary>
public static class ServerLog
{
    /// <summary>The only channel that it may use.</summary>
    public const int ES = 2;

    public static void Log(int platform, string eventName, Dictionary<string, object?>? param)
    {
        if (platform != ES) throw new NotSupportedException("Not supported in serverlog");
        QelAppLogUtil.LogAppAction(eventName, QelAppLogUtil.PLATFORM_ES, param ?? []);
    }
}
