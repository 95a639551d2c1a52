namespace QuietPieces.Game.Analytics;

/// <summary>A stopwatch of game time.</summary>
public sealed class PageDuration(string name = "")
{
    private double _startTime;
    private double _duration;
    private bool _isRunning;

    public string Name { get; } = name;

    /// <summary>Every start begins at 0.</summary>
    public bool ResetOnStart { get; set; }

    public double DurationSeconds => _duration + (_isRunning ? Clock.Time - _startTime : 0);

    public void Start()
    {
        (_isRunning, _startTime) = (true, Clock.Time);
        if (ResetOnStart) _duration = 0;
    }

    public void Stop()
    {
        if (!_isRunning) return;
        _duration = DurationSeconds;
        _isRunning = false;
    }
}

/// <summary>How often something happened here, ever.</summary>
public sealed class Counter(string name)
{
    private int _count;

    public bool IsFirstTime() => _count < 2;

    public void Trigger() => _count = Stores.Engine.Increase(name + "_counter");
}
