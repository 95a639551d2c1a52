namespace QuietPieces.Base.Core;

/// <summary>The way to the background and back. On a desktop all listeners run on the main thread.</summary>
public sealed class QelLifecycleManager : Singleton<QelLifecycleManager>
{
    private Action<bool>? _toForeground;
    private Action<bool>? _toBackground;

    public void AddApplicationToForegroundOnMainThreadAction(Action<bool> action) => _toForeground += action;

    public void RemoveApplicationToForegroundOnMainThreadAction(Action<bool> action) => _toForeground -= action;

    public void AddApplicationToForegroundOnCurrentThreadAction(Action<bool> action) => _toForeground += action;

    public void AddApplicationToBackgroundOnCurrentThreadAction(Action<bool> action) => _toBackground += action;

    protected override void OnCreate()
    {
        Platform.Shell.ToForeground += inGame => Tell(_toForeground, inGame, "QelLifecycleManager To Foreground Crash ");
        Platform.Shell.ToBackground += inGame => Tell(_toBackground, inGame, "QelLifecycleManager To Background Crash");
    }

    private static void Tell(Action<bool>? listeners, bool inGame, string failure)
    {
        foreach (var listener in listeners?.GetInvocationList() ?? [])
        {
            try
            {
                ((Action<bool>)listener)(inGame);
            }
            catch (Exception e)
            {
                QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Lib, failure, e, null, FatalLevel.Normal);
            }
        }
    }
}
