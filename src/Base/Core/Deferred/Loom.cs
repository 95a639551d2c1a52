namespace QuietPieces.Base.Core;

/// <summary>The way from any thread to the main one.</summary>
public static class Loom
{
    public static void Initialize() { }

    public static void QueueOnMainThread(Action<object?> taction, object? tparam, float time = 0)
    {
        void Run()
        {
            try
            {
                taction(tparam);
            }
            catch (Exception e)
            {
                QelLog.LogFatal(QelErrorDomain.QelErrorDomain_InvalidCatch, "InvalidCatch:", e, null, FatalLevel.Normal);
            }
        }

        if (time > 0) MainThread.PostAfter(time, Run);
        else MainThread.Post(Run);
    }

    /// <summary>Work beside the main thread; a failure is reported.</summary>
    public static void RunAsync(Action action) => Background.Run(action).Forget();

    public static void QueueOnMainThread(Action action) => QueueOnMainThread(static a => ((Action)a!)(), action);
}
