namespace QuietPieces.Base.Analytics;

/// <summary>A thread of its own for work that must keep its order and never meet itself. It doesn't hold up the end of the game.</summary>
public class QelLoopThread
{
    private QelLoop _loop = new();
    private volatile bool _needExit;
    private Thread? _thread;

    public int ThreadId { get; private set; }

    /// <summary>Null until the start; who posts before is not heard.</summary>
    public QelHandler? _handler { get; private set; }

    /// <summary>Milliseconds. Without them it sleeps until it is woken.</summary>
    protected virtual int LooksEvery => Timeout.Infinite;

    public void Start()
    {
        _needExit = false;
        _loop = new QelLoop();
        _handler = new QelHandler(_loop);
        _thread = new Thread(Run) { IsBackground = true, Name = GetType().Name };
        _thread.Start();
    }

    /// <summary>Ends behind the action that is running; the others are dropped.</summary>
    public void Exit()
    {
        _needExit = true;
        _loop.Clear();
        _loop.Wake();
    }

    /// <summary>Waits for the end, at most so long.</summary>
    protected void Join(TimeSpan atMost) => _thread?.Join(atMost);

    private void Run()
    {
        ThreadId = Environment.CurrentManagedThreadId;
        var loop = _loop;
        while (!_needExit)
        {
            loop.prepare(LooksEvery);
            while (!_needExit && loop.Execute()) { }
        }
    }
}
