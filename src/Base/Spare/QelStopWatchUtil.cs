namespace QuietPieces.Base.Spare;

/// <summary>Stopwatches by name, in milliseconds. One that wasn't started reads 0.</summary>
public sealed class QelStopWatchUtil : Singleton<QelStopWatchUtil>
{
    private readonly Dictionary<string, (double Before, double? Since)> _stopWatchDict = [];

    /// <summary>A running one keeps running.</summary>
    public void StartWatch(string name)
    {
        var watch = _stopWatchDict.GetValueOrDefault(name);
        _stopWatchDict[name] = watch with { Since = watch.Since ?? Clock.Real };
    }

    public float StopWatch(string name)
    {
        float elapsed = GetMilliSecondsValue(name);
        if (_stopWatchDict.ContainsKey(name)) _stopWatchDict[name] = (elapsed / 1000, null);
        return elapsed;
    }

    public float StopAndResetWatch(string name)
    {
        float elapsed = GetMilliSecondsValue(name);
        ResetWatch(name);
        return elapsed;
    }

    public float RestartWatch(string name)
    {
        float elapsed = GetMilliSecondsValue(name);
        if (_stopWatchDict.ContainsKey(name)) _stopWatchDict[name] = (0, Clock.Real);
        return elapsed;
    }

    public void ResetWatch(string name)
    {
        if (_stopWatchDict.ContainsKey(name)) _stopWatchDict[name] = (0, null);
    }

    public float GetMilliSecondsValue(string name) =>
        _stopWatchDict.TryGetValue(name, out var watch) ? (float)((watch.Before + (watch.Since is { } since ? Clock.Real - since : 0)) * 1000) : 0;

    public void RemoveWatch(string name) => _stopWatchDict.Remove(name);
}
