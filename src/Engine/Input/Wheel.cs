namespace QuietPieces.Engine;

/// <summary>Hands a turn of the wheel out over several frames.</summary>
internal static class Wheel
{
    private const float Notch = 100;
    private const float Seconds = 0.1f;
    private static Vector2 _left;
    private static Vector2 _rate;

    static Wheel() => Statics.OnReset(Stop);

    public static bool Turning => _left != default;

    /// <summary>In notches; y is positive when turned away from the hand.</summary>
    public static void Turn(Vector2 notches)
    {
        _left += notches * Notch;
        _rate = _left / Seconds;
    }

    public static void Advance()
    {
        if (_left == default) return;
        var part = _rate * Clock.UnscaledDelta;
        if (MathF.Abs(part.X) >= MathF.Abs(_left.X) && MathF.Abs(part.Y) >= MathF.Abs(_left.Y)) part = _left;
        _left -= part;
        var pointer = InputQueue.PointerOf(0);
        pointer.Event.Scroll = part;
        if (Events.Find<IScroll>(EventSystem.Top(pointer.Place)) is { } list) Events.Send<IScroll>(list, pointer.Event, static (x, e) => x.OnScroll(e));
    }

    public static void Stop() => _left = default;
}
