namespace QuietPieces.Base.Analytics;

/// <summary>What players of a trial do.</summary>
public sealed class AbActionKit : DPRecordKitBase
{
    public const string KitId = "AbTestKit";
    private const int DebugBatchCount = 10;
    private Dictionary<string, object?> _abTestCommonHeader = [];

    public override string Id => KitId;

    public override string Url => AbTestUtils.SendActionUrl;

    public override string Key => QelAppCnfManager.GetInstance().AB_Secret;

    /// <summary>It only signs, and any key can.</summary>
    public override bool HasKey => Key.Length > 0;

    protected override int BatchCount => QelAppCnfManager.GetInstance() is var settings && settings.IsInfo() && settings.Runtime_Debug ? DebugBatchCount : DPConfigs.kBatchCount;

    /// <summary>The caller gives the record away.</summary>
    public static void LogAction(Dictionary<string, object?> param) => DPLoopThread.Instance.AddRecordMsg(KitId, param);

    public static void UploadImmediately() => DPLoopThread.Instance.UploadImmediately(KitId);

    public override void Init()
    {
        base.Init();
        _abTestCommonHeader = new Dictionary<string, object?>
        {
            ["AbtestProperty"] = AbTestUtils.GetAbtestPropertyToReport(),
            ["DeviceProperty"] = AbTestUtils.GetDevicePropertyToReport(),
            ["AbeventMeta"] = GetAbEventMeta(),
        };
    }

    protected override string BuildUploadBatch(List<string> records) => DPUtils.CombineESRecords(_abTestCommonHeader, "Actions", records);

    protected override string BuildUploadContent(Dictionary<string, object?> eDictionary) => DPUtils.BuildESUploadContent(_abTestCommonHeader, "Actions", eDictionary);

    private static Dictionary<string, object?> GetAbEventMeta() => [];
}
