namespace QuietPieces.Game.Gallery;

/// <summary>The hand on a photo: drags move it, pinches zoom, and so does the wheel.</summary>
public sealed class OwnPicTouchPanel : TouchPanel, IScroll
{
    private const float ZoomOfANotch = 1.1f;
    private const float Notch = 100;
    private Vector2? _wheelAt;

    public void OnScroll(PointerEvent e)
    {
        if (!IsTouchFlagEnabled(TouchFlags.Zoom) || e.Scroll.Y == 0) return;
        _wheelAt = e.Position;
        foreach (var handler in OnZoomList) handler(e.Position.X, e.Position.Y, MathF.Pow(ZoomOfANotch, e.Scroll.Y / Notch));
    }

    /// <summary>It is as large as its template says.</summary>
    public override void RefreshSize() { }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (_wheelAt is not { } place || Input.Scrolling) return;
        _wheelAt = null;
        foreach (var handler in OnZoomEndList) handler(place.X, place.Y, 1);
    }
}
