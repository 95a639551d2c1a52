namespace QuietPieces.Engine;

/// <summary>The queue of the main thread. It runs on while the window is minimised. Any thread may ask.</summary>
public static class MainThread
{
    private static readonly Lock Gate = new();
    private static readonly PriorityQueue<Action, (double Due, long Order)> Delayed = new();
    private static List<Action> _queue = [];
    private static List<Action> _running = [];
    private static long _order;
    private static int _threadId;

    static MainThread() => Statics.OnReset(Reset);

    public static bool IsCurrent => Environment.CurrentManagedThreadId == _threadId;

    /// <summary>Never runs inline. What is posted while the queue runs waits for the next frame.</summary>
    public static void Post(Action action)
    {
        lock (Gate) _queue.Add(action);
    }

    public static void PostAfter(float realSeconds, Action action)
    {
        lock (Gate) Delayed.Enqueue(action, (Clock.Real + realSeconds, _order++));
    }

    internal static void Claim()
    {
        _threadId = Environment.CurrentManagedThreadId;
        SynchronizationContext.SetSynchronizationContext(new FrameContext());
    }

    internal static void Run()
    {
        lock (Gate)
        {
            while (Delayed.TryPeek(out _, out var key) && key.Due <= Clock.Real + 1e-6) _queue.Add(Delayed.Dequeue());
            (_queue, _running) = (_running, _queue);
        }

        RunAll(_running);
    }

    /// <summary>One that throws is reported, and the next one runs. The list is empty then.</summary>
    internal static void RunAll(List<Action> actions)
    {
        foreach (var action in actions)
        {
            try
            {
                action();
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
        }

        actions.Clear();
    }

    private static void Reset()
    {
        lock (Gate)
        {
            _queue.Clear();
            Delayed.Clear();
            _order = 0;
        }
    }

    /// <summary>Lets awaited tasks go on in the queue of the main thread.</summary>
    private sealed class FrameContext : SynchronizationContext
    {
        public override void Post(SendOrPostCallback d, object? state) => MainThread.Post(() => d(state));

        public override void Send(SendOrPostCallback d, object? state)
        {
            if (!IsCurrent) throw new NotSupportedException("Workers never wait for the main thread");
            d(state);
        }

        public override SynchronizationContext CreateCopy() => this;
    }
}
