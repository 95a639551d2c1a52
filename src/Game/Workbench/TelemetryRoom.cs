namespace QuietPieces.Game.Workbench;

/// <summary>What leaves this computer, and whether the game still moves. With --server it has something to show.</summary>
public sealed class TelemetryRoom : Room
{
    public override RoomGroup Group => RoomGroup.Servers;

    public override void Build(SceneObject page)
    {
        RoomWorld.BeginTables();
        if (!PmRecordKit.IsOn) BeginKits();
        // What they find is read now.
        ANRWatchDog.Start();
        BlockWatcher.Instance.Start();
        page.With<DebugDownloadTest>().With<TelemetryView>(static view => view.Fill());
    }

    /// <summary>As the start of the game does. There are none without an address.</summary>
    private static void BeginKits()
    {
        DPLoopThread.Instance.Init();
        if (!PmRecordKit.IsOn) return;
        QelAppLogUtil.AddsCommonFields = true;
        ErrorReportLog.ReportHandler += DevErrorKit.RecordError;
        QelLog.Init(QelLogType.Log, [new EngineLog(), new ErrorReportLog()]);
    }
}
