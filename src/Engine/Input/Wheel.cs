namespace QuietPieces.Engine;

/// <summary>Hands a turn of the wheel out over several frames, and turns a zoom into a pinch with its beginning and end.</summary>
internal static class Wheel
{
    private const float Notch = 100;
    private const float Seconds = 0.1f;
    private const float PinchRests = 0.15f;
    private static Vector2 _left;
    private static Vector2 _rate;
    private static SceneObject? _pinched;
    private static double _lastPinch;

    public static bool Turning => _left != default;

    /// <summary>In notches; y is positive when turned away from the hand.</summary>
    public static void Turn(Vector2 notches)
    {
        _left += notches * Notch;
        _rate = _left / Seconds;
    }

    public static void Pinch(Vector2 focus, float zoom)
    {
        var e = InputQueue.PointerOf(0).Event;
        (e.Focus, e.Zoom) = (focus, 1);
        if (_pinched is null)
        {
            _pinched = Events.Find<IPinch>(EventSystem.Top(focus));
            if (_pinched is null) return;
            e.State = PinchState.Began;
            Events.Send<IPinch>(_pinched, e, static (x, p) => x.OnPinch(p));
        }

        (e.Zoom, e.State) = (zoom, PinchState.Changed);
        _lastPinch = Clock.Real;
        if (_pinched.Alive()) Events.Send<IPinch>(_pinched, e, static (x, p) => x.OnPinch(p));
    }

    public static void Advance()
    {
        if (_pinched is not null && Clock.Real - _lastPinch > PinchRests) EndPinch();
        if (_left == default) return;
        var part = _rate * Clock.UnscaledDelta;
        if (MathF.Abs(part.X) >= MathF.Abs(_left.X) && MathF.Abs(part.Y) >= MathF.Abs(_left.Y)) part = _left;
        _left -= part;
        var pointer = InputQueue.PointerOf(0);
        pointer.Event.Scroll = part;
        if (Events.Find<IScroll>(EventSystem.Top(pointer.Place)) is { } list) Events.Send<IScroll>(list, pointer.Event, static (x, e) => x.OnScroll(e));
    }

    public static void Stop()
    {
        _left = default;
        EndPinch();
    }

    public static void Reset() => (_left, _pinched) = (default, null);

    private static void EndPinch()
    {
        if (_pinched is null) return;
        var e = InputQueue.PointerOf(0).Event;
        (e.Zoom, e.State) = (1, PinchState.Ended);
        if (_pinched.Alive()) Events.Send<IPinch>(_pinched, e, static (x, p) => x.OnPinch(p));
        _pinched = null;
    }
}
