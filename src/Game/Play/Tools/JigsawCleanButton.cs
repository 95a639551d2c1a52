namespace QuietPieces.Game.Play;

/// <summary>Sends every loose single piece back to the tray. A setting puts it on the table.</summary>
public sealed class JigsawCleanButton : TrayTool
{
    private JigsawMetaMgr? _metaMgr;
    private JigsawDataReport? _dataReport;

    private static bool IsThere => QelXMaster.GameConfigBoolValue("jigsaw_clear_board_switch");

    public void Init(JigsawMetaMgr metaMgr, JigsawDataReport dataReport)
    {
        (_metaMgr, _dataReport, Tray) = (metaMgr, dataReport, metaMgr.Holder);
        Owner.Active = IsThere;
        if (IsThere) Init();
    }

    public override CorePlayButtonLayoutPositionPriority GetPriority() => CorePlayButtonLayoutPositionPriority.ClearJigsaw;

    protected override JigsawPenHolder.State Work => JigsawPenHolder.State.Clean;

    protected override bool SetIsClickChangeColor() => false;

    protected override bool InterruptDown(bool onDown) => _metaMgr is null || _metaMgr.GetClearablePens().Count == 0;

    protected override void OnClick(bool onDown)
    {
        _dataReport!.BoardClearClick();
        _metaMgr!.ClearMetaToView();
    }
}
