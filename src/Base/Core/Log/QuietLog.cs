namespace QuietPieces.Base.Core;

/// <summary>Base of sinks that care only for what went wrong.</summary>
public abstract class QuietLog : ILog
{
    /// <summary>What the engine says about its own tweens ends with this sign and the stack.</summary>
    private const char StackSign = '►';
    private const string TweenFault = "An error inside a tween callback";

    public virtual bool TakesEveryLine => false;

    public void Log(string message) { }

    public virtual void LogInfo(string message) { }

    public void LogWarning(string message) { }

    public void LogAssertion(string message) { }

    public void LogError(string message) { }

    public abstract void LogFatal(string level, int domain, string message, Exception? e, string? extraMeta);

    public abstract void LogANR(string anrStack);

    public abstract void LogException(Exception e);

    public virtual void Open() => Engine.Log.Received += TakeEngineEntry;

    public virtual void Close() => Engine.Log.Received -= TakeEngineEntry;

    /// <summary>An exception that reached the engine. Any thread.</summary>
    protected abstract void TakeUnhandled(string message, string stack);

    private void TakeEngineEntry(LogEntry entry)
    {
        if (entry.Kind == LogKind.Exception) TakeUnhandled(entry.Text, entry.Stack);
        if (entry.Kind != LogKind.Warning || !entry.Text.Contains(TweenFault, StringComparison.Ordinal)) return;
        int sign = entry.Text.LastIndexOf(StackSign);
        TakeUnhandled(sign < 0 ? entry.Text : entry.Text[..sign], sign < 0 ? entry.Stack : entry.Text[(sign + 1)..]);
    }
}
