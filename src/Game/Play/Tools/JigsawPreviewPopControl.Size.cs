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
    private bool _hasGrown;
    private bool _owesRoom;

    private static float Plain => WideTable.IsOn ? WideSide : NarrowSide;

    /// <summary>As high as the table. In a narrow window that would hide all of it.</summary>
    private float Largest => WideTable.IsOn ? MathF.Max(Plain, Table.Y - 2 * Cross) : Modest;

    /// <summary>Half of the table: there is room beside it for every piece.</summary>
    private float Modest => MathF.Max(Plain, MathF.Max(Table.X, Table.Y) / 2 - 2 * Cross);

    /// <summary>Without the buttons of a wide window.</summary>
    private Vector2 Table => _metaMgr.Panel.GetBoundRect().Size - new Vector2(WidthOf(CorePlayButtonLayoutPosition.TopLeft) + WidthOf(CorePlayButtonLayoutPosition.TopRight), 0);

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

    private void GrowOrShrink(Vector2 about) =>
        _moving = Tween.To(() => _side, side => Grow(side, about), _side < Largest - 1 ? Largest : Plain, GrowTime).Ease(Ease.OutCubic).OnComplete(() => _hasGrown = true).BindTo(Owner);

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

    /// <summary>While the player looks at it, it may lie above pieces. Once the pointer has left, it goes where it belongs, and makes room for them.</summary>
    private void FollowGrowth()
    {
        if (Input.Scrolling || Input.Held) return;
        if (_hasGrown)
        {
            (_hasGrown, _owesRoom, _growth) = (false, true, _side / Plain);
            QelPreferences.SetFloat(GrownBy, _growth);
            KeepPlace();
        }

        if (!_owesRoom || OnScreen.Grow(Cross).Contains(Input.Pointer)) return;
        _owesRoom = false;
        MakeRoom(Room.ForItsSize);
    }

    private static float WidthOf(CorePlayButtonLayoutPosition corner) => Buttons?.GetCovered(corner)?.Width ?? 0;
}
