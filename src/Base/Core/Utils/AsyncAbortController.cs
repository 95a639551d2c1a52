namespace QuietPieces.Base.Core;

/// <summary>Given to work that may outlive its owner. Aborting acts once.</summary>
public sealed class AsyncAbortController(string name)
{
    private readonly string _name = name;

    public event Action? OnAbort;

    public bool Aborted { get; set; }

    public void Abort()
    {
        if (Aborted) return;
        QelLog.LogTrace("AsyncAbortController Abort, controller name: " + _name);
        Aborted = true;
        try
        {
            OnAbort?.Invoke();
        }
        catch (Exception e)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Res, "AsyncAbortController error: cancel failed", e, new() { ["controller_name"] = _name }, FatalLevel.Normal);
            throw;
        }
    }
}
