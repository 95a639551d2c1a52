namespace QuietPieces.Game.Puzzle;

// A drag is known as one only after the pointer has moved a little, and the tray gives a piece away later still.
// So the hand is ahead when it takes the piece. The piece is there at once for the rules, and is seen to catch up.
public sealed partial class JigsawPen
{
    private const float CatchUpSeconds = 0.12f;
    private Vector2? _takenFrom;
    private Vector2 _behind;
    private Tween? _catchUpTween;

    /// <summary>Where it is drawn.</summary>
    public Vector2 ShownPos => _localPos + _behind * _container.BoardUnit;

    /// <summary>The window has changed below the hand, which will be elsewhere: the piece comes after it, held where it was taken.</summary>
    internal void StayInHand(float growth)
    {
        DragOffset *= growth;
        if (_dragging) _takenFrom = _container.Panel2ScreenPos(ShownPos);
    }

    private void CatchUp()
    {
        if (_takenFrom is not { } from) return;
        _takenFrom = null;
        var behind = (_container.Screen2PanelPos(from) - _localPos) / _container.BoardUnit;
        var group = _meta.GetLinkedMetas();
        _catchUpTween?.Kill();
        _catchUpTween = Tween.To(static () => 1, left =>
        {
            foreach (var meta in group) meta.Pen?.ShowBehind(behind * left);
        }, 0, CatchUpSeconds).OnComplete(() => _catchUpTween = null);
    }

    private void ShowBehind(Vector2 behind)
    {
        _behind = behind;
        _view?.SetDirty();
    }
}
