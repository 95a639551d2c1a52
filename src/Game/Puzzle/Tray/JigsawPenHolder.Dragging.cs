namespace QuietPieces.Game.Puzzle;

// A drag over the tray scrolls it, unless it leads steeply upwards or out of the tray: then the piece is picked up.
public sealed partial class JigsawPenHolder
{
    private const float PickDistance = 30;
    private PointerEvent? _lastDragData;
    private JigsawPen? _lastDragPen;

    public void OnBeginDrag(JigsawPen pen, PointerEvent e)
    {
        (_lastDragPen, _lastDragData) = (pen, e);
        if (_current == State.Idle) ChangeState(State.Scroll);
    }

    public void OnDrag(JigsawPen pen, PointerEvent e)
    {
        (_lastDragPen, _lastDragData) = (pen, e);
        if (_current == State.Scroll) ChangeState(State.Scroll);
        else if (_current is State.MoveInHolder or State.Idle) ChangeState(State.MoveInHolder);
    }

    public void OnEndDrag(JigsawPen pen, PointerEvent e)
    {
        (_lastDragPen, _lastDragData) = (pen, e);
        if (_current == State.Scroll) ChangeState(State.Idle);
        else if (_current is State.MoveInHolder or State.Idle) ChangeState(State.TransDropInHolder);
    }

    public void OnPointerDown(JigsawPen pen, PointerEvent e)
    {
        pen.SetScaleMode(JigsawPen.ScaleMode.Focus);
        _scroll.StopMovement();
    }

    public void OnPointerUp(JigsawPen pen, PointerEvent e) => pen.SetScaleMode(JigsawPen.ScaleMode.Holder);

    private void Scroll()
    {
        if (_lastDragData is not { } e || _lastDragPen is not { } pen) return;
        if (_last == State.Scroll) _scroll.OnDrag(e);
        else _scroll.OnBeginDrag(e);
        var from = e.Position - Panel2ScreenPos(pen.LocalPos);
        bool isSteep = from.Y > MathF.Abs(from.X) && from.Length() > PickDistance;
        // At the end of the row the tray doesn't follow a flat drag, and the hand would arrive on the board without its piece.
        if (isSteep || e.Position.Y > GetBoundRect().Top) ChangeState(State.TransPickInHolder);
    }

    private void PickUp()
    {
        var pen = _lastDragPen!;
        pen.DragOffset = new(0, pen.GetRect(viewBox: false).Height * QelXMaster.GameConfigIntValue("jigsaw_finger_des", 50) / 100f);
        pen.OnPick(_lastDragData!);
        ChangeState(State.MoveInHolder);
    }

    private void MoveHeld()
    {
        FollowHand();
        if (CheckIfMove2Panel(_lastDragPen!, _lastDragData!)) ChangeState(State.TransMove2Panel);
    }

    private void FollowHand() => _lastDragPen!.SetLocation(Screen2PanelPos(_lastDragData!.Position + _lastDragPen.DragOffset));

    private bool CheckIfMove2Panel(JigsawPen pen, PointerEvent e)
    {
        float top = GetBoundRect().Top;
        return pen.GetBoundRect().Y > top && e.Position.Y > top;
    }

    /// <summary>The board goes on with the same drag.</summary>
    private void CarryToBoard()
    {
        var (pen, e) = (_lastDragPen!, _lastDragData!);
        pen.SetLocation(Screen2PanelPos(e.Position));
        pen.GetMeta().SetLocationStatus(JigsawItemMeta.LocationState.PanelNotFinished);
        _metaMgr.Panel.OnDrag(pen, e);
    }

    private void PutDown()
    {
        var pen = _lastDragPen!;
        pen.OnDrop(_lastDragData!);
        JigsawMetaMgr.PlayEffect("jigsaw_piece_drop_audio");
        Insert2Scroll(pen);
        ReLayout();
        ResetPenLocation(tween: true, SettleSeconds);
        ChangeState(State.Idle);
    }
}
