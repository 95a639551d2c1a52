using System.Globalization;

namespace QuietPieces.Base.Core;

/// <summary>One text file for each run. Every line is written at once, so a crash loses none.</summary>
public sealed class FileLog(string path) : ILog
{
    private readonly Lock _gate = new();
    private StreamWriter? logFile;

    public void Log(string message) => Write("[Info]", message);

    public void LogInfo(string message) => Write("[Info]", message);

    public void LogWarning(string message) => Write("[Warning]", message);

    public void LogAssertion(string message) => Write("[Assert]", message);

    public void LogError(string message) => Write("[Error]", message);

    public void LogFatal(string level, int domain, string message, Exception? e, string? extraMeta) => Write("[Fatal]", e is null
        ? $"[{domain}]: Message: {message};{extraMeta}; Trace: {Environment.StackTrace}"
        : $"[{domain}]: Message: {message};{extraMeta}; Trace: {e.Message}{e.StackTrace}");

    public void LogANR(string anrStack) => Write("[Blocking]", anrStack);

    public void LogException(Exception e) => Write("[Exception]", $"Message: {e.Message}; Trace: {e.StackTrace}");

    public void Open()
    {
        try
        {
            Directory.CreateDirectory(path);
            string name = Clock.Now.ToFileTimeUtc().ToString(CultureInfo.InvariantCulture) + ".log";
            logFile = new StreamWriter(Path.Combine(path, name)) { AutoFlush = true };
            Engine.Log.Received += TakeEngineEntry;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Engine.Log.Warning($"There is no log file: {e.Message}");
        }
    }

    public void Close()
    {
        Engine.Log.Received -= TakeEngineEntry;
        lock (_gate)
        {
            logFile?.Dispose();
            logFile = null;
        }
    }

    private void TakeEngineEntry(LogEntry entry)
    {
        if (entry.Kind == LogKind.Exception) Write("[UnhandledException]", $"Message: {entry.Text}; Trace: {entry.Stack}");
    }

    private void Write(string prefix, string message)
    {
        lock (_gate)
        {
            try
            {
                logFile?.WriteLine($"{Clock.Now.ToString("MM/dd/yyyy HH:mm:ss", CultureInfo.InvariantCulture)} {prefix}: {message}");
            }
            catch (IOException)
            {
                // A full disk must not stop the game.
            }
        }
    }
}
