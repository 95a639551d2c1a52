namespace QuietPieces.Base.Analytics;

/// <summary>Takes what players of a trial do. Nobody collects it yet, so it is dropped.</summary>
public static class AbActionKit
{
    public static void Init() { }

    public static void LogAction(Dictionary<string, object?> param) { }

    public static void UploadImmediately() { }
}
