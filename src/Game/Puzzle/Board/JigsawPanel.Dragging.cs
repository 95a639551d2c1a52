namespace QuietPieces.Game.Puzzle;

// A piece under the pointer stays between top bar and tray, with its whole group. A single one may go back into the tray.
public sealed partial class JigsawPanel
{
    public Matrix3x2 LocalToWorldMatrix => _panelRect.LocalToWorld;

    public Matrix3x2 WorldToLocalMatrix => _panelRect.WorldToLocal;

    public Matrix3x2 Local2ScreenMatrix => _panelRect.LocalToWorld * Screen.WorldToScreen;

    public Vector2 Panel2ScreenPos(Vector2 local) => Vector2.Transform(local, Local2ScreenMatrix);

    public Vector2 Screen2PanelPos(Vector2 screen) => Screen.ToLocal(_panelRect, screen, out var local) ? local : default;

    /// <summary>What can be seen between the tray and the top bar, from edge to edge of the window.</summary>
    public Rect GetBoundRect()
    {
        float bottom = _metaMgr.Holder.Panel2ScreenPos(Vector2.Zero).Y;
        var window = Screen.Window;
        return new(window.X, bottom, window.Width, JigsawConfig.GetBoardBand().Top - bottom);
    }

    public void OnPointerDown(JigsawPen pen, PointerEvent e) { }

    public void OnPointerUp(JigsawPen pen, PointerEvent e) => Later.LateThisFrame(() => LiftSmaller(pen.GetMeta()));

    public void OnBeginDrag(JigsawPen pen, PointerEvent e)
    {
        if (!pen.GetMeta().Finished) pen.OnPick(e);
    }

    public void OnDrag(JigsawPen pen, PointerEvent e)
    {
        var meta = pen.GetMeta();
        if (meta.Finished) return;
        var at = e.Position;
        if (QelXMaster.GameConfigBoolValue("finger_drag_switch", true)) at += pen.DragOffset;
        if (!meta.IsLinked() && _metaMgr.Holder.CurrentState == JigsawPenHolder.State.Idle && _metaMgr.Holder.GetBoundRect().Top >= at.Y - pen.GetBoundRect().Height / 2)
        {
            meta.SetLocationStatus(JigsawItemMeta.LocationState.Scroll);
            return;
        }

        SetPenPosWithClamp(pen, Screen2PanelPos(at));
    }

    public void OnEndDrag(JigsawPen pen, PointerEvent e)
    {
        var meta = pen.GetMeta();
        if (meta.Finished) return;
        pen.OnDrop(e);
        bool noLink = _metaMgr.FindLinkTarget(meta) is null;
        _metaMgr.Refresh(meta);
        Sounds.PlayPenNotFinishAudioInPanel(meta, noLink);
        _onPanelEndDrag?.Invoke();
    }

    /// <summary>What was touched lies above everything. Smaller groups below it come up again, so that none is lost under a large one.</summary>
    public void LiftSmaller(JigsawItemMeta touched)
    {
        var group = touched.Group;
        if (group.Count == 1 || touched.Pen?.GetBoundRect() is not { } area) return;
        foreach (var other in _metaMgr.GetLinkedPens().Values.Where(other => other.Count < group.Count).OrderByDescending(static other => other.Count))
        {
            if (other[0].Pen is { } pen && pen.GetBoundRect().Overlaps(area)) pen.Focus();
        }
    }

    /// <summary>Moves the group as far as the edges let it.</summary>
    public void SetPenPosWithClamp(JigsawPen pen, Vector2 wanted)
    {
        // What needn't move keeps its very place: saved games don't creep.
        if (FindPlaceInside(pen, wanted) is { } place) pen.GetMeta().SetPanelPos(place);
    }

    /// <summary>The nearest place to the wanted one with the whole group in sight; null for where it is. Of what is too large, the left and the lower edge count.</summary>
    private Vector2? FindPlaceInside(JigsawPen pen, Vector2 wanted)
    {
        var from = Panel2ScreenPos(pen.GetMeta().PanelPos);
        var move = WayInside(pen.GetBoundRect(), Panel2ScreenPos(wanted) - from);
        return move == default ? null : Screen2PanelPos(from + move);
    }

    /// <summary>On the screen: the way that leads nearest to the wanted one, with everything in sight and nothing below a button.</summary>
    public Vector2 WayInside(Rect group, Vector2 wanted)
    {
        var area = GetBoundRect();
        float x = Clamp(wanted.X, group.X, group.Right, area.X, area.Right), y = Clamp(wanted.Y, group.Y, group.Top, area.Y, area.Top);
        var move = new Vector2(x, y);
        return WideTable.IsOn ? move + AwayFromButtons(new(group.X + x, group.Y + y, group.Width, group.Height), area) : move;
    }

    /// <summary>A small piece below a button would be lost. The shorter way leads beside the buttons or past their last one.</summary>
    private static Vector2 AwayFromButtons(Rect group, Rect area)
    {
        if (CorePlayButtonLayoutManager.GetInstance(CorePlayButtonLayoutName.CorePlay) is not { } buttons) return default;
        for (var corner = CorePlayButtonLayoutPosition.TopLeft; corner <= CorePlayButtonLayoutPosition.BottomRight; corner++)
        {
            if (buttons.GetCovered(corner) is not { } covered) continue;
            // Below the way back hints float in.
            if (corner == CorePlayButtonLayoutPosition.TopLeft) covered = covered.Union(new(covered.X, covered.Y - FloatPropView.Room, FloatPropView.Room, FloatPropView.Room));
            if (!covered.Overlaps(group)) continue;
            bool isLeft = corner is CorePlayButtonLayoutPosition.TopLeft or CorePlayButtonLayoutPosition.BottomLeft;
            bool isTop = corner is CorePlayButtonLayoutPosition.TopLeft or CorePlayButtonLayoutPosition.TopRight;
            float aside = isLeft ? covered.Right - group.X : covered.X - group.Right, past = isTop ? covered.Y - group.Top : covered.Top - group.Y;
            bool fitsAside = isLeft ? group.Right + aside <= area.Right : group.X + aside >= area.X, fitsPast = isTop ? group.Y + past >= area.Y : group.Top + past <= area.Top;
            if (fitsPast && (!fitsAside || MathF.Abs(past) < MathF.Abs(aside))) return new(0, past);
            if (fitsAside) return new(aside, 0);
        }

        return default;
    }

    private static float Clamp(float move, float low, float high, float areaLow, float areaHigh)
    {
        if (high + move > areaHigh) move = areaHigh - high;
        return low + move < areaLow ? areaLow - low : move;
    }
}
