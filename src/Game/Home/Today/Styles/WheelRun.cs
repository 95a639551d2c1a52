namespace QuietPieces.Game.Home;

/// <summary>
/// A run of the wheel, or of two fingers, as one wish: however long it is, it turns one page. Who rests for a moment begins another one.
/// </summary>
internal struct WheelRun
{
    private const double Rest = 0.1;
    private const float Least = 4;
    private double _latest;
    private int _frame;
    private float _way;
    private bool _isHeard;

    /// <summary>1 or -1 once in a run, else 0.</summary>
    public int Turn(float by)
    {
        // The next frame of the same run may be late.
        if (Clock.Real - _latest > Rest && Clock.Frame > _frame + 1) (_way, _isHeard) = (0, false);
        (_latest, _frame) = (Clock.Real, Clock.Frame);
        _way += by;
        if (_isHeard || MathF.Abs(_way) < Least) return 0;
        _isHeard = true;
        return MathF.Sign(_way);
    }
}
