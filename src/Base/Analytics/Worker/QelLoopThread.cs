namespace QuietPieces.Base.Analytics;

/// <summary>A thread of its own for work that must keep its order and never meet itself. It doesn't hold up the end of the game.</summary>
public class QelLoopThread
{
    private QelLoop _loop = new();
    private volatile bool _needExit;

    public int ThreadId { get; private set; }

    /// <summary>Null until the start; who posts before is not heard.</summary>
    public QelHandler? _handler { get; private set; }

    public void Start()
    {
        _needExit = false;
        _loop = new QelLoop();
        _handler = new QelHandler(_loop);
        new Thread(Run) { IsBackground = true, Name = GetType().Name }.Start();
    }

    /// <summary>Ends behind the action that is running; the others are dropped.</summary>
    public void Exit()
    {
        _needExit = true;
        _loop.Clear();
        _loop.Wake();
    }

    private void Run()
    {
        ThreadId = Environment.CurrentManagedThreadId;
        var loop = _loop;
        while (!_needExit)
        {
            loop.prepare();
            while (!_needExit && loop.Execute()) { }
        }
    }
}
