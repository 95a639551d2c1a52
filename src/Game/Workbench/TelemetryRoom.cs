namespace QuietPieces.Game.Workbench;

/// <summary>What leaves this computer, and whether the game still moves. With --server it has something to show.</summary>
public sealed class TelemetryRoom : Room
{
    public override RoomGroup Group => RoomGroup.Servers;

    public override void Build(SceneObject page)
    {
        // In the running game all of this is there.
        if (!QelXMaster.IsInitializeFinished)
        {
            QelXMaster.SetConfigMapper(RowTypes.Config);
            QelXMaster.SetCmsMapper(RowTypes.Cms);
            QelXMaster.Initialize(null);
            QelAppLogUtil.AddsCommonFields = QelAppCnfManager.GetInstance().IsWatched;
            DPLoopThread.Instance.Init();
            ErrorReportLog.ReportHandler += DevErrorKit.RecordError;
            QelLog.Init(QelLogType.Log, [new EngineLog(), new ErrorReportLog()]);
        }

        ANRWatchDog.Start();
        BlockWatcher.Instance.Start();
        page.With<DebugDownloadTest>().With<TelemetryView>(static view => view.Fill());
    }
}
