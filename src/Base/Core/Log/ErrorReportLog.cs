using System.Globalization;

namespace QuietPieces.Base.Core;

/// <summary>Makes a report of every failure, with the last lines before it, and hands it to the collector of reports.</summary>
public sealed class ErrorReportLog : QuietLog
{
    private const int MAX_LOGS = 10;

    /// <summary>So begins what the engine says of the pictures that it was asked for by name.</summary>
    private const string AtlasFault = "Sprite Atlas";
    private static readonly Lock _writeLock = new();
    private readonly Queue<string> _logs = new(MAX_LOGS);
    private bool _reporting;

    static ErrorReportLog() => Statics.OnReset(() => ReportHandler = null);

    /// <summary>The domain and the fields. On the thread that failed.</summary>
    public static event Action<int, Dictionary<string, object?>>? ReportHandler;

    /// <summary>What happened before a failure is seldom a failure itself.</summary>
    public override bool TakesEveryLine => true;

    public override void LogInfo(string message)
    {
        lock (_writeLock)
        {
            if (_logs.Count == MAX_LOGS) _logs.Dequeue();
            _logs.Enqueue(string.Create(CultureInfo.InvariantCulture, $"{Clock.Frame} : {message.Replace('\n', ' ')}"));
        }
    }

    public override void LogFatal(string level, int domain, string message, Exception? e, string? extraMeta) =>
        _WriteLog(domain, message, e?.ToString() ?? "CustomFatal-No-Trace", extraMeta, level);

    public override void LogANR(string anrStack) => _WriteLog(QelErrorDomain.ANR, "ANR ", anrStack, null, FatalLevel.Normal);

    public override void LogException(Exception e) => _WriteLog(QelErrorDomain.HandledException, e.Message, e.StackTrace ?? "", null, FatalLevel.Normal);

    public override void Close()
    {
        base.Close();
        lock (_writeLock) _logs.Clear();
    }

    protected override void TakeUnhandled(string message, string stack) => _WriteLog(
        QelErrorDomain.UnhandledException, message, stack,
        message.Contains(AtlasFault, StringComparison.Ordinal) ? SpriteAtlasLoader.SpriteAtlasLoaderErrorReport() : null, FatalLevel.Normal);

    private void _WriteLog(int domain, string msg, string trace, string? extraMeta, string level)
    {
        lock (_writeLock)
        {
            // A fault in here is logged, too, and must not become a report of its own.
            if (_reporting) return;
            _reporting = true;
            try
            {
                var report = new Dictionary<string, object?>
                {
                    ["action"] = domain == QelErrorDomain.ANR ? "fatal_anr" : "fatal_error",
                    ["reason"] = msg,
                    ["fatal_level"] = level,
                    ["callstack"] = trace,
                    ["metadata"] = extraMeta ?? "",
                    ["logs"] = string.Concat(_logs.Select(static line => line + "\n")),
                };
                if (domain == QelErrorDomain.ANR) ANRWatchDog.FillReport(report);
                QelMetaData.Fill(report);
                ReportHandler?.Invoke(domain, report);
            }
            catch (Exception e)
            {
                Engine.Log.Exception(e);
            }
            finally
            {
                _reporting = false;
            }
        }
    }
}
