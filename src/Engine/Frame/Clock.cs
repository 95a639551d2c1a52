namespace QuietPieces.Engine;

/// <summary>All time of the game. It only moves between frames, and a test turns it.</summary>
public static class Clock
{
    private const float LongestStep = 0.1f;
    private static readonly List<(double Due, int Order, TaskCompletionSource Done)> Delays = [];
    private static int _delayOrder;
    private static int _freezes;

    static Clock() => Statics.OnReset(Reset);

    public static int Frame { get; private set; }

    /// <summary>Game time of this frame, in seconds; at most 0.1.</summary>
    public static float Delta { get; private set; }

    /// <summary>Real time of this frame, in seconds.</summary>
    public static float UnscaledDelta { get; private set; }

    /// <summary>Game time since the start. Stands still while frozen or minimised.</summary>
    public static double Time { get; private set; }

    /// <summary>Real time since the start.</summary>
    public static double Real { get; private set; }

    public static DateTime Now => UtcNow.ToLocalTime();

    public static DateTime UtcNow { get; private set; } = DateTime.UnixEpoch;

    /// <summary>How long the last frame worked, in milliseconds, without its rest.</summary>
    public static float WorkMs { get; internal set; }

    public static int TargetRate { get; set; } = 60;

    internal static bool Frozen => _freezes > 0;

    /// <summary>Stops game time until the result is disposed. Freezes count.</summary>
    public static IDisposable Freeze()
    {
        _freezes++;
        return new Thaw();
    }

    /// <summary>Waits in real time. Zero is over at once and goes on inside the same call.</summary>
    public static Task Delay(int ms)
    {
        if (ms <= 0) return Task.CompletedTask;
        var done = new TaskCompletionSource();
        lock (Delays) Delays.Add((Real + ms / 1000.0, _delayOrder++, done));
        return done.Task;
    }

    /// <summary>A frame in which the game moves on.</summary>
    internal static void Advance(float real, DateTime utcNow)
    {
        Frame++;
        Rest(real, utcNow);
        Delta = Frozen ? 0 : Math.Min(real, LongestStep);
        Time += Delta;
    }

    /// <summary>A frame without game time, as while minimised.</summary>
    internal static void Rest(float real, DateTime utcNow)
    {
        UnscaledDelta = real;
        Delta = 0;
        Real += real;
        UtcNow = utcNow;
    }

    internal static void SetWallClock(DateTime utcNow) => UtcNow = utcNow;

    internal static void EndDelays()
    {
        while (true)
        {
            TaskCompletionSource next;
            lock (Delays)
            {
                int first = -1;
                for (int i = 0; i < Delays.Count; i++)
                {
                    if (Delays[i].Due > Real) continue;
                    if (first < 0 || (Delays[i].Due, Delays[i].Order).CompareTo((Delays[first].Due, Delays[first].Order)) < 0) first = i;
                }

                if (first < 0) return;
                next = Delays[first].Done;
                Delays.RemoveAt(first);
            }

            next.SetResult();
        }
    }

    private static void Reset()
    {
        lock (Delays) Delays.Clear();
        Frame = _freezes = _delayOrder = 0;
        Delta = UnscaledDelta = WorkMs = 0;
        Time = Real = 0;
        TargetRate = 60;
        UtcNow = DateTime.UnixEpoch;
    }

    private sealed class Thaw : IDisposable
    {
        private bool _done;

        public void Dispose()
        {
            if (_done) return;
            _done = true;
            _freezes = Math.Max(0, _freezes - 1);
        }
    }
}
