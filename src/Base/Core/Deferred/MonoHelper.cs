namespace QuietPieces.Base.Core;

/// <summary>Lets code that is no component hear the frames and the window.</summary>
public sealed class MonoHelper : MonoSingleton<MonoHelper>
{
    private Dictionary<Action<object?>, object?> _lateInvokeDic = [];
    private Dictionary<Action<object?>, object?> _running = [];

    public event Action<bool>? MonoApplicationFocus;

    public event Action<bool>? MonoApplicationPause;

    public event Action? MonoApplicationQuit;

    /// <summary>From now on the player can't answer a question.</summary>
    public bool IsQuitting { get; private set; }

    public event Action? MonoUpdate;

    public event Action? MonoFixedUpdate;

    public event Action? MonoLateUpdate;

    /// <summary>Once behind this frame's updates; the same action again only changes its argument.</summary>
    public void LateInvoke(Action<object?> action, object? param) => _lateInvokeDic[action] = param;

    protected override void OnFrame() => MonoUpdate?.Invoke();

    protected override void OnFixedStep() => MonoFixedUpdate?.Invoke();

    protected override void OnLateFrame()
    {
        MonoLateUpdate?.Invoke();
        if (_lateInvokeDic.Count == 0) return;
        // What is asked for meanwhile waits for the next frame.
        (_lateInvokeDic, _running) = (_running, _lateInvokeDic);
        foreach (var (action, param) in _running)
        {
            try
            {
                action(param);
            }
            catch (Exception e)
            {
                QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Event, "Late Invoke Failed With Exception", e, null, FatalLevel.Normal);
            }
        }

        _running.Clear();
    }

    protected override void OnAppFocus(bool focused)
    {
        MonoApplicationFocus?.Invoke(focused);
        Log.Info($"Application Is Focus: {focused}");
    }

    protected override void OnAppPause(bool paused)
    {
        MonoApplicationPause?.Invoke(paused);
        Log.Info($"Application Is Paused: {paused}");
    }

    protected override void OnAppQuit()
    {
        IsQuitting = true;
        MonoApplicationQuit?.Invoke();
        base.OnAppQuit();
    }
}
