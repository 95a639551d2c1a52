namespace QuietPieces.Base.Analytics;

/// <summary>What is played: the events of the own channel.</summary>
public sealed class PmRecordKit : ESRecordKit
{
    public const string KitId = "PmKit";
    private const string Name = "action";

    /// <summary>Whether anybody collects events here.</summary>
    public static bool IsOn => DPLoopThread.Instance.HasKit(KitId);

    public override string Id => KitId;

    protected override int BatchCount => QelAppCnfManager.GetInstance() is var settings && settings.IsInfo() ? settings.ES_Batch_Count : 1;

    /// <summary>Any thread. The fields must not name an "action" themselves.</summary>
    public static void Log(string action, IReadOnlyDictionary<string, object?>? param)
    {
        if (IsOn) LogFinal(action, param is null ? [] : new Dictionary<string, object?>(param));
    }

    /// <summary>For fields that don't change any more.</summary>
    internal static void LogFinal(string action, Dictionary<string, object?> fields)
    {
        if (fields.ContainsKey(Name)) throw new ArgumentException($"{action} names another action");
        DPLoopThread.Instance.AddRecordLater(KitId, () => new Dictionary<string, object?>(fields) { [Name] = action });
    }

    public static void UploadImmediately() => DPLoopThread.Instance.UploadImmediately(KitId);
}
