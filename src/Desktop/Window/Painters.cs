namespace QuietPieces.Desktop;

/// <summary>
/// A thread for each core, all called at once. The runtime's pool calls them one after the other,
/// and the surroundings of a dragged piece are drawn before its second one comes.
/// </summary>
internal sealed class Painters : IDisposable
{
    private const int Most = 16;
    private readonly AutoResetEvent[] _calls = new AutoResetEvent[Math.Clamp(Environment.ProcessorCount, 1, Most) - 1];
    private readonly Thread[] _threads;
    private Action<int, int>? _paint;

    /// <summary>How many parts there are, and in the lower half how many are taken. As one number, so that a painter that wakes late takes none of the next drawing for one of the last.</summary>
    private long _parts;
    private int _unfinished;
    private volatile int _needed;
    private int _called;
    private volatile bool _ends;

    public Painters()
    {
        _threads = new Thread[_calls.Length];
        for (int i = 0; i < _calls.Length; i++) _calls[i] = new AutoResetEvent(false);
        for (int i = 0; i < _calls.Length; i++)
        {
            int painter = i + 1;
            _threads[i] = new Thread(() => Await(painter)) { IsBackground = true, Name = "Painter" };
            _threads[i].Start();
        }
    }

    /// <summary>The caller paints, too, as number 0.</summary>
    public int Count => _calls.Length + 1;

    /// <summary>Comes back when all parts are done. The work gets the painter's number and the part's.</summary>
    public void Paint(int parts, Action<int, int> work)
    {
        (_paint, _unfinished) = (work, parts);
        Interlocked.Exchange(ref _parts, (long)parts << 32);
        (_needed, _called) = (Math.Min(parts - 1, _calls.Length), 0);
        CallOthers();
        Work(0);
        var wait = default(SpinWait);
        while (Volatile.Read(ref _unfinished) > 0) wait.SpinOnce(sleep1Threshold: -1);
    }

    public void Dispose()
    {
        _ends = true;
        foreach (var call in _calls) call.Set();
        // One of them may still be calling the others.
        foreach (var thread in _threads) thread.Join();
        foreach (var call in _calls) call.Dispose();
    }

    private void Await(int painter)
    {
        while (_calls[painter - 1].WaitOne() && !_ends)
        {
            CallOthers();
            Work(painter);
        }
    }

    /// <summary>A painter that is called may take the caller's core away, and then goes on calling.</summary>
    private void CallOthers()
    {
        int next;
        while (Volatile.Read(ref _called) < _needed && (next = Interlocked.Increment(ref _called)) <= _needed) _calls[next - 1].Set();
    }

    private void Work(int painter)
    {
        while (true)
        {
            long parts = Interlocked.Increment(ref _parts);
            int part = (int)(parts & uint.MaxValue) - 1;
            if (part >= parts >> 32) return;
            try
            {
                _paint!(painter, part);
            }
            catch (Exception e)
            {
                // Here it would end the process, and with the caller the others would paint what is gone.
                Log.Exception(e);
            }
            finally
            {
                Interlocked.Decrement(ref _unfinished);
            }
        }
    }
}
