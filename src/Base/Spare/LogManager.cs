namespace QuietPieces.Base.Spare;

/// <summary>The small log of code that doesn't know the game's. To get its lines, add a logger.</summary>
public sealed class LogManager : Singleton<LogManager>
{
    private readonly List<ILogger> _loggers = [];

    public interface ILogger
    {
        void LogInfo(string msg);

        void LogFatal(string msg, Exception? e);
    }

    public static void LogInfo(string msg, string? module = null)
    {
        foreach (var logger in Instance.All()) logger.LogInfo(Named(msg, module));
    }

    public static void LogFatal(string msg, Exception? e = null, string? module = null)
    {
        foreach (var logger in Instance.All()) logger.LogFatal(Named(msg, module), e);
    }

    public void Add(ILogger logger)
    {
        lock (_loggers) _loggers.Add(logger);
    }

    public void Remove(ILogger logger)
    {
        lock (_loggers) _loggers.Remove(logger);
    }

    private static string Named(string msg, string? module) => string.IsNullOrEmpty(module) ? msg : $"{module} - {msg}";

    /// <summary>Lines come from any thread.</summary>
    private ILogger[] All()
    {
        lock (_loggers) return [.. _loggers];
    }
}
