using System.Globalization;

namespace QuietPieces.Base.Analytics;

/// <summary>
/// Counts how often the game stopped answering, ever, and reports it. <see cref="BlockWatcher"/> measures for it. No thread can read the stack
/// of another here, so a report names the page instead, and the last lines of the log stand beside it.
/// </summary>
public static class ANRWatchDog
{
    private const string Total = "anr_total_count";
    private const int Shortest = 1, Longest = 10;
    private static bool _isRunning, _reportEnabled;
    private static int _anrTimeMills, _anrCountRuntime, _anrCountBefore;
    private static long _anrTimeRecord;

    static ANRWatchDog()
    {
        Reset();
        Statics.OnReset(Reset);
    }

    /// <summary>Of all runs. Negative: it doesn't run.</summary>
    public static int AnrCount => _anrCountRuntime + _anrCountBefore;

    /// <summary>When the tables are there.</summary>
    public static void Start()
    {
        if (_isRunning) return;
        _reportEnabled = QelXMaster.GameConfigBoolValue("anr_data_report", true);
        _anrTimeMills = Math.Clamp(QelXMaster.GameConfigIntValue("anr_response_time", 5), Shortest, Longest) * 1000;
        _anrCountBefore = QelPreferences.GetInt(Total);
        _isRunning = true;
    }

    /// <summary>Adds to a report of such a failure what the computer was like.</summary>
    public static void FillReport(Dictionary<string, object?> map)
    {
        var memory = DeviceUtils.GetMemoInfo();
        long total = memory.Total >> 20, free = memory.Free >> 20;
        map["anr_engine_foreground"] = BlockWatcher.Instance.IsPaused ? "False" : "True";
        map["anr_memory_left"] = total == 0 ? 0 : free * 100 / total;
        map["anr_memory_detail"] = string.Create(CultureInfo.InvariantCulture, $"{free}/{memory.LowBelow >> 20}");
        map["anr_memory_used"] = (int)(Environment.WorkingSet >> 20);
        map["anr_count"] = AnrCount;
        map["anr_response_time"] = _anrTimeRecord;
    }

    /// <summary>The watching thread: whether a frame that takes so long is a failure.</summary>
    internal static bool IsTooLong(long milliseconds) => _isRunning && milliseconds >= _anrTimeMills;

    /// <summary>The watching thread, once for each time that the game stops.</summary>
    internal static void OnAppNotResponding(string page)
    {
        _anrCountRuntime++;
        QelPreferences.SetInt(Total, AnrCount);
        if (!_reportEnabled) return;
        _anrTimeRecord = _anrTimeMills;
        QelLog.LogANR(string.Create(CultureInfo.InvariantCulture, $"Blocking after {_anrTimeMills} mills.\n {page}"));
    }

    private static void Reset() => (_isRunning, _anrCountRuntime, _anrCountBefore, _anrTimeRecord) = (false, 0, -1, 0);
}
