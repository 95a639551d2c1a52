namespace QuietPieces.Base.Analytics;

/// <summary>Watches whether the main thread still moves. Nobody watches yet, so there is nothing to add to a report.</summary>
public static class ANRWatchDog
{
    public static int AnrCount => 0;

    public static void Start() { }

    public static void FillReport(Dictionary<string, object?> map) { }
}

/// <summary>Reports frames that took far too long. Off.</summary>
public static class BlockWatcher
{
    public static void Start() { }
}
