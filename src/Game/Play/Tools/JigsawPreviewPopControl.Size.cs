namespace QuietPieces.Game.Play;

// The wheel above it, or its lower right corner, makes it larger. It keeps that size, also for the next puzzle.
public sealed partial class JigsawPreviewPopControl
{
    private const string GrownBy = "JigsawPreviewPop_GrownBy";
    private const float NarrowSide = 460, WideSide = 1.5f * NarrowSide, PerNotch = 1.12f, GrowTime = 0.3f;
    private float _side = NarrowSide;

    /// <summary>As the player wants it, measured by the size that it has at first.</summary>
    private float _growth = 1;

    /// <summary>The corner is held: so it was when it was taken.</summary>
    private (Rect Card, Vector2 Place, float Side)? _pulled;
    private double _clickedAt = -1;
    private Tween? _growing;
    private bool _hasGrown;
    private bool _owesRoom;

    private static float Plain => WideTable.IsOn ? WideSide : NarrowSide;

    /// <summary>As high as the table. In a narrow window that would hide all of it: there half of the table stays free.</summary>
    private float Largest
    {
        get
        {
            var table = _metaMgr.Panel.GetBoundRect();
            return MathF.Max(Plain, (WideTable.IsOn ? table.Height : MathF.Min(table.Height, MathF.Max(table.Width, table.Height) / 2)) - 2 * Cross);
        }
    }

    public void OnScroll(PointerEvent e)
    {
        _moving?.Kill();
        Grow(_side * MathF.Pow(PerNotch, e.Scroll.Y / 100), e.Position);
        _hasGrown = true;
    }

    /// <summary>The upper left corner stays, as long as there is room.</summary>
    private void PullCorner(Rect card, Vector2 place, float side, Vector2 way)
    {
        (_place, _side) = (place, side);
        Grow(side * MathF.Max(1 + way.X / card.Width, 1 - way.Y / card.Height), new(card.X, card.Top));
        _hasGrown = true;
    }

    /// <summary>A click on the corner: as large as can be, and back.</summary>
    private void GrowOrShrink(Vector2 about)
    {
        _moving = _growing = Tween.To(() => _side, side => Grow(side, about), _side < Largest - 1 ? Largest : Plain, GrowTime).Ease(Ease.OutCubic).BindTo(Owner);
        _hasGrown = true;
    }

    /// <summary>This point of the picture stays where it is on the screen.</summary>
    private void Grow(float side, Vector2 about)
    {
        float before = _side;
        _side = Math.Clamp(side, Plain, Largest);
        about -= TopMiddle;
        _place = about + (_place - about) * (_side / before);
        if (_putAt is not null) _putAt = _place;
        Show();
    }

    /// <summary>
    /// While the player looks at it, it may lie above pieces. Once the pointer has left, it goes where it belongs, and makes room for them.
    /// Closed at once, it keeps its size all the same.
    /// </summary>
    private void FollowGrowth()
    {
        if (Input.Scrolling || Input.Held || _growing is { Done: false } || _changing is { Done: false }) return;
        if (_hasGrown)
        {
            (_hasGrown, _owesRoom, _growth) = (false, true, _side / Plain);
            QelPreferences.SetFloat(GrownBy, _growth);
        }

        if (!_visible || !_owesRoom || OnScreen.Grow(Cross).Contains(Input.Pointer)) return;
        _owesRoom = false;
        // The hand that left it may have put a piece down.
        MakeRoom(Room.ForItsSize, _putDown is { LocationStatus: JigsawItemMeta.LocationState.PanelNotFinished, Pen: { } pen } ? [pen.GetBoundRect()] : []);
    }
}
