namespace QuietPieces.Game.CorePlay;

public enum PaintLife
{
    Create,
    Start,
    Stop,
    Destroy,
    StartPaint,
    CompletePaint,
}

public interface IPaintCallback;

/// <summary>Hears of play pages.</summary>
public interface IPaintLifeCallback : IPaintCallback
{
    void OnPageCreate(PaintInfoBase paintInfo);

    void OnPageStart(PaintInfoBase paintInfo);

    void OnPageStop(PaintInfoBase paintInfo);

    void OnPageDestroy(PaintInfoBase paintInfo);
}

/// <summary>Hears of the first move, and of the last.</summary>
public interface IPaintStatusCallback : IPaintCallback
{
    void OnPaintStart(PaintInfoBase paintInfo, bool firstTime);

    void OnPaintComplete(PaintInfoBase paintInfo);
}

/// <summary>Tells everybody what the present play page does. Listeners may leave during their own callback.</summary>
public sealed class PaintLifeBroadcast : Singleton<PaintLifeBroadcast>
{
    private readonly List<IPaintLifeCallback> _paintLifeCallbacks = [];
    private readonly List<IPaintStatusCallback> _paintStatusCallbacks = [];
    private PaintInfoBase? _data;

    /// <summary>A play page exists.</summary>
    public bool PaintForeground { get; private set; }

    /// <summary>Who comes late hears at once which page there is. Who wants both kinds gets the life of pages.</summary>
    public void AddLifeCallback(IPaintCallback callback)
    {
        if (callback is IPaintLifeCallback life)
        {
            if (PaintForeground) life.OnPageCreate(_data!);
            if (!_paintLifeCallbacks.Contains(life)) _paintLifeCallbacks.Add(life);
        }
        else if (callback is IPaintStatusCallback status && !_paintStatusCallbacks.Contains(status))
        {
            _paintStatusCallbacks.Add(status);
        }
    }

    public void RemoveLifeCallback(IPaintCallback callback)
    {
        if (callback is IPaintLifeCallback life) _paintLifeCallbacks.Remove(life);
        else if (callback is IPaintStatusCallback status) _paintStatusCallbacks.Remove(status);
    }

    public void FireLifeCallback(PaintLife paintLife, PaintInfoBase paintInfo, object? val = null)
    {
        if (paintLife == PaintLife.Create) (_data, PaintForeground) = (paintInfo, true);
        Tell(_paintLifeCallbacks, "PaintLifeCallback error:", listener =>
        {
            switch (paintLife)
            {
                case PaintLife.Create: listener.OnPageCreate(paintInfo); break;
                case PaintLife.Start: listener.OnPageStart(paintInfo); break;
                case PaintLife.Stop: listener.OnPageStop(paintInfo); break;
                case PaintLife.Destroy: listener.OnPageDestroy(paintInfo); break;
            }
        });
        if (paintLife == PaintLife.Destroy) PaintForeground = false;
        Tell(_paintStatusCallbacks, "PaintStatusCallback error:", listener =>
        {
            if (paintLife == PaintLife.CompletePaint) listener.OnPaintComplete(paintInfo);
            else if (paintLife == PaintLife.StartPaint) listener.OnPaintStart(paintInfo, val is true);
        });
    }

    private static void Tell<T>(List<T> listeners, string failure, Action<T> call)
    {
        foreach (var listener in listeners.ToArray())
        {
            try
            {
                call(listener);
            }
            catch (Exception e)
            {
                QelLog.LogFatal(QelErrorDomain.QelErrorDomain_CorePlay, failure + e.Message, e, null, FatalLevel.Normal);
            }
        }
    }
}

/// <summary>A component that hears of play pages.</summary>
public abstract class SimpleMonoPaintView : Component, IPaintLifeCallback, IPaintStatusCallback
{
    public virtual void OnPageCreate(PaintInfoBase paintInfo) { }

    public virtual void OnPageStart(PaintInfoBase paintInfo) { }

    public virtual void OnPageStop(PaintInfoBase paintInfo) { }

    public virtual void OnPageDestroy(PaintInfoBase paintInfo) { }

    public virtual void OnPaintStart(PaintInfoBase paintInfo, bool firstTime) { }

    public virtual void OnPaintComplete(PaintInfoBase paintInfo) { }
}

/// <summary>Looks after the network whenever it is about to be needed.</summary>
public sealed class PaintLifeConsumer : SimpleMonoPaintView
{
    static PaintLifeConsumer() => Statics.OnReset(static () => GamePaused = false);

    public static bool GamePaused { get; private set; }

    public override void OnPageCreate(PaintInfoBase paintInfo) => CaptivePortalWatchDog.Instance.CheckNetWork();

    protected override void OnFirstFrame()
    {
        PaintLifeBroadcast.Instance.AddLifeCallback(this);
        CaptivePortalWatchDog.Instance.CheckNetWork();
    }

    protected override void OnAppFocus(bool focused)
    {
        if (focused) CaptivePortalWatchDog.Instance.CheckNetWork();
    }

    protected override void OnAppPause(bool paused) => GamePaused = paused;

    protected override void OnDestroy() => PaintLifeBroadcast.Instance.RemoveLifeCallback(this);
}
