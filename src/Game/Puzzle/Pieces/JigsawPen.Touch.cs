namespace QuietPieces.Game.Puzzle;

// What the pointer does to a piece. The view tells it, the container acts on it.
public sealed partial class JigsawPen
{
    private bool _missedBegin;
    private bool _dragging;

    /// <summary>While a piece flies, it can't be dragged, nor while its tray is busy. A drag that begins then counts from the moment in which that ends.</summary>
    private bool IsFree => !_mgr.StageControlLock && !_mgr.IsLeaving && (_container is JigsawPenHolder tray ? tray.IsCalm : _tweenPosition is null);

    public void OnPointerDown(PointerEvent e)
    {
        _container.OnPointerDown(this, e);
        JigsawItemMeta.EPointDown.Raise(_meta);
        DragOffset = _container.Panel2ScreenPos(_localPos) - e.Position;
        if (_meta.Finished)
        {
            Panel.Light.OnFinishedPenPointerDown();
            return;
        }

        _mgr.Hold(_meta);
        Focus();
        Panel.Light.TryShowTouchBlendAnim(this, e);
        SetTouchBlend(1);
    }

    public void OnPointerUp(PointerEvent e)
    {
        _container.OnPointerUp(this, e);
        SetTouchBlend(0);
        _mgr.LetGo(isDragged: _dragging);
        if (_meta.Finished) Panel.Light.OnFinishedPenPointerUp();
    }

    public void OnBeginDrag(PointerEvent e)
    {
        _missedBegin = !IsFree;
        if (!_missedBegin) BeginDrag(e);
    }

    public void OnDrag(PointerEvent e)
    {
        if (!IsFree) return;
        // The drag began while the piece was still on its way.
        if (_missedBegin) BeginDrag(e);
        if (!_dragging) return;
        _container.OnDrag(this, e);
        CatchUp();
        Panel.Light.SetTouchBlendPos(this, _container.Panel2ScreenPos(_localPos) - DragOffset);
    }

    /// <summary>What was picked up is always put down.</summary>
    public void OnEndDrag(PointerEvent e)
    {
        _missedBegin = false;
        if (!_dragging) return;
        _dragging = false;
        DragOffset = Vector2.Zero;
        _container.OnEndDrag(this, e);
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (e.Dragging || _mgr.StageControlLock || _meta.LocationStatus != JigsawItemMeta.LocationState.PanelNotFinished) return;
        Focus();
        if (!_meta.TryRotate()) return;
        PieceSounds.PlayEffect("jigsaw_piece_rotate_audio");
        // A player who leaves before the check keeps the turn.
        _mgr.SaveProgressAsync(_meta.Group);
        _mgr.CheckAfterTurn(_meta);
    }

    private void BeginDrag(PointerEvent e)
    {
        (_missedBegin, _dragging) = (false, true);
        _container.OnBeginDrag(this, e);
    }
}
