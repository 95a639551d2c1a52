namespace QuietPieces.Base.Analytics;

/// <summary>Takes records of telemetry. Until something sends them, the newest hundred stay in memory.</summary>
public static class DPLoopThread
{
    private const int Kept = 100;
    private static CycleArray<TelemetryRecord> _records = new(Kept);

    static DPLoopThread() => Statics.OnReset(static () => _records = new(Kept));

    /// <summary>The newest first.</summary>
    public static IEnumerable<TelemetryRecord> Records => _records;

    public static void AddRecordMsg(string kitId, Dictionary<string, object?> data) => _records.Add(new(kitId, data));
}

/// <summary>Which log it goes to, and what it says.</summary>
public sealed record TelemetryRecord(string Kit, Dictionary<string, object?> Data);
