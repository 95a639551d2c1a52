namespace QuietPieces.Base.Analytics;

/// <summary>What is played: the events of the own channel.</summary>
public sealed class PmRecordKit : ESRecordKit
{
    public const string KitId = "PmKit";

    /// <summary>Whether anybody collects events here.</summary>
    public static bool IsOn => DPLoopThread.Instance.HasKit(KitId);

    public override string Id => KitId;

    protected override int BatchCount => QelAppCnfManager.GetInstance() is var settings && settings.IsInfo() ? settings.ES_Batch_Count : 1;

    /// <summary>Any thread. The fields must not name an "action" themselves.</summary>
    public static void Log(string action, IReadOnlyDictionary<string, object?>? param)
    {
        if (!IsOn) return;
        var record = new Dictionary<string, object?>((param?.Count ?? 0) + 1);
        foreach (var (key, value) in param ?? new Dictionary<string, object?>()) record.Add(key, value);
        record.Add("action", action);
        DPLoopThread.Instance.AddRecordMsg(KitId, record);
    }

    public static void UploadImmediately() => DPLoopThread.Instance.UploadImmediately(KitId);
}
