namespace QuietPieces.Game.Play;

/// <summary>Shows only the border pieces in the tray.</summary>
public sealed class JigsawFiltrateBtn : AdapterSafeTop
{
    private const string HasUsedSaveStatus = "JigsawFiltrateBtn_HasUsedSaveStatus";
    private const string SaveStatus = "JigsawFiltrateBtn_SaveStatus";
    private JigsawPenHolder _jigsawPenHolder = null!;
    private JigsawDataReport _dataReport = null!;
    private bool _isWaiting;

    private static bool IsSaved => QelXMaster.GameConfigBoolValue("jigsaw_border_status_save");

    public void Init(JigsawPenHolder holder, JigsawDataReport dataReport)
    {
        (_jigsawPenHolder, _dataReport) = (holder, dataReport);
        AddToCorner();
    }

    /// <summary>How a puzzle begins.</summary>
    public static bool GetBorderStatus() =>
        IsSaved && QelPreferences.GetBool(HasUsedSaveStatus) ? QelPreferences.GetBool(SaveStatus) : QelXMaster.GameConfigBoolValue("jigsaw_border_status_default");

    public override CorePlayButtonLayoutPositionPriority GetPriority() => CorePlayButtonLayoutPositionPriority.SortJigsaw;

    protected override bool SetIsClickChangeColor() => false;

    protected override bool InterruptDown(bool onDown) => !onDown && !_jigsawPenHolder.CanFiltrate();

    /// <summary>A busy tray answers as soon as it rests. Only the second half of a double click means nothing: it comes while the old row is leaving.</summary>
    protected override void BtnOnClick()
    {
        if (_jigsawPenHolder.CurrentState is not JigsawPenHolder.State.Idle and var busy)
        {
            _isWaiting = busy != JigsawPenHolder.State.Filtrate && !_isWaiting;
            return;
        }

        base.BtnOnClick();
        if (!_jigsawPenHolder.CanFiltrate()) MgrToast.ShowToast<ToastUIDoneTips01>(new BaseDataToast(701001, "Border pieces are all completed"));
    }

    protected override void OnFrame()
    {
        if (!_isWaiting || _jigsawPenHolder.CurrentState != JigsawPenHolder.State.Idle) return;
        _isWaiting = false;
        BtnOnClick();
    }

    protected override void OnClick(bool onDown)
    {
        JigsawToolBar.ToolUseLogEvent("border", onDown ? 1 : 0);
        QelPreferences.SetBool(HasUsedSaveStatus, true);
        if (IsSaved) QelPreferences.SetBool(SaveStatus, onDown);
        JigsawMetaMgr.PlayEffect("jigsaw_edges_piece_click_audio", true);
        _jigsawPenHolder.SetFiltrate(onDown);
        if (onDown) _dataReport.OnFiltrateBtnClick();
    }
}
