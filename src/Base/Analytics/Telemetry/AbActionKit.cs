namespace QuietPieces.Base.Analytics;

/// <summary>Hands on what players of a trial do.</summary>
public static class AbActionKit
{
    private const string Id = "AbTestKit";

    public static void Init() { }

    public static void LogAction(Dictionary<string, object?> param) => DPLoopThread.AddRecordMsg(Id, param);

    public static void UploadImmediately() { }
}
