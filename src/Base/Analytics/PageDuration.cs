namespace QuietPieces.Base.Analytics;

/// <summary>A stopwatch of game time.</summary>
public sealed class PageDuration(string name = "")
{
    private double _startTime;
    private double _duration;

    public string Name { get; } = name;

    public bool IsRunning { get; private set; }

    /// <summary>Every start begins at 0.</summary>
    public bool ResetOnStart { get; set; }

    public double DurationSeconds => _duration + (IsRunning ? Clock.Time - _startTime : 0);

    public void Start()
    {
        (IsRunning, _startTime) = (true, Clock.Time);
        if (ResetOnStart) _duration = 0;
    }

    public void Stop()
    {
        if (!IsRunning) return;
        _duration = DurationSeconds;
        IsRunning = false;
    }
}

/// <summary>How often something happened here, ever.</summary>
public sealed class Counter(string name)
{
    private int _count;

    public bool IsFirstTime() => _count < 2;

    public void Trigger() => _count = Stores.Engine.Increase(name + "_counter");
}
