using System.Globalization;

namespace QuietPieces.Base.Analytics;

/// <summary>Looks twenty times a second, from a thread of its own, how long the last frame is past. Runs only where its findings are read.</summary>
public sealed class BlockWatcher : Singleton<BlockWatcher>
{
    private const int Domain = 1004;
    private const int LooksEvery = 50;

    /// <summary>The watching thread itself slept for so long: the computer was off, or a debugger holds everything.</summary>
    private const long SleptToo = 1000;
    private const long Blocks = 200, Freezes = 6000;
    private static BlockWatcher? _running;
    private readonly Exception _emptyException = new("");
    private readonly ManualResetEventSlim _end = new();
    private volatile bool _reportBlockFlag, _reportAnrFlag, _reportFreezeFlag;
    private volatile bool _focused, _paused;
    private long _frameAt, _lookedAt;

    static BlockWatcher() => Statics.OnReset(static () => _running?.Stop());

    /// <summary>Without a reader it doesn't run.</summary>
    public bool IsRunning { get; private set; }

    public bool IsPaused => _paused;

    /// <summary>Frames of this run that a player noticed.</summary>
    public int BlockCount { get; private set; }

    /// <summary>Frames of this run that looked like the end.</summary>
    public int FreezeCount { get; private set; }

    /// <summary>Main thread, once.</summary>
    public void Start()
    {
        if (IsRunning) return;
        Begin(Environment.TickCount64);
        var frames = MonoHelper.Instance;
        frames.MonoUpdate += () => OnMonoUpdate(Environment.TickCount64);
        frames.MonoApplicationPause += paused => OnPause(paused, Environment.TickCount64);
        frames.MonoApplicationFocus += focused => OnFocus(focused, Environment.TickCount64);
        frames.MonoApplicationQuit += Stop;
        (IsRunning, _running) = (true, this);
        new Thread(Watch) { IsBackground = true, Name = nameof(BlockWatcher) }.Start();
    }

    /// <summary>The window may have had the focus for long.</summary>
    internal void Begin(long now)
    {
        _focused = Screen.HasFocus;
        _frameAt = _lookedAt = now;
    }

    /// <summary>A frame ends whatever went on.</summary>
    internal void OnMonoUpdate(long now)
    {
        Volatile.Write(ref _frameAt, now);
        if (_reportBlockFlag) _reportBlockFlag = _reportAnrFlag = _reportFreezeFlag = false;
    }

    internal void OnPause(bool paused, long now)
    {
        Volatile.Write(ref _frameAt, now);
        _paused = paused;
    }

    internal void OnFocus(bool focused, long now)
    {
        Volatile.Write(ref _frameAt, now);
        _focused = focused;
    }

    internal void Look(long now)
    {
        bool slept = now - _lookedAt > SleptToo;
        _lookedAt = now;
        // A box of the system holds the main thread for as long as the player reads.
        if (slept || Platform.Shell.ShowsMessage) Volatile.Write(ref _frameAt, now);
        if (_paused || !_focused) return;
        long blocked = now - Volatile.Read(ref _frameAt) - LooksEvery;
        if (blocked <= Blocks) return;
        if (!_reportBlockFlag)
        {
            _reportBlockFlag = true;
            BlockCount++;
            QelLog.LogTrace("Blocking");
        }

        if (!_reportAnrFlag && ANRWatchDog.IsTooLong(blocked))
        {
            _reportAnrFlag = true;
            ANRWatchDog.OnAppNotResponding(Page);
        }

        if (_reportFreezeFlag || blocked <= Freezes) return;
        _reportFreezeFlag = true;
        FreezeCount++;
        Report("Freeze", FatalLevel.Unnoticeable, blocked);
    }

    private static string Page => QelNavigationSingle.singleton().GetCurrentPageName().Name;

    private void Report(string msg, string fatalLevel, long blockingTime) => QelLog.LogFatal(Domain, msg, _emptyException, new()
    {
        ["time"] = blockingTime.ToString(CultureInfo.InvariantCulture), ["current_page"] = Page,
    }, fatalLevel);

    private void Watch()
    {
        while (!_end.Wait(LooksEvery))
        {
            try
            {
                Look(Environment.TickCount64);
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
        }
    }

    private void Stop()
    {
        _end.Set();
        (IsRunning, _running) = (false, null);
    }
}
