namespace QuietPieces.Engine;

/// <summary>Zoom by two fingers, by a trackpad or by Ctrl with the wheel: one gesture with its beginning and end.</summary>
internal static class Pinching
{
    private const float Rests = 0.15f;
    private static readonly PointerEvent Event = new();
    private static SceneObject? _target;
    private static double _last;
    private static float _span;

    static Pinching() => Statics.OnReset(Reset);

    /// <summary>So much larger than at the last event.</summary>
    public static void Zoom(Vector2 focus, float zoom)
    {
        if (!float.IsFinite(zoom) || zoom <= 0) return;
        Begin(focus);
        _last = Clock.Real;
        if (zoom != 1) Tell(PinchState.Changed, zoom);
    }

    public static void Advance()
    {
        Pointer? first = null, second = null;
        int held = 0;
        foreach (var pointer in InputQueue.All)
        {
            if (!pointer.Held) continue;
            held++;
            (first, second) = (second, pointer);
        }

        if (held == 2)
        {
            float span = MathF.Max(1, Vector2.Distance(first!.Place, second!.Place));
            Zoom((first.Place + second.Place) / 2, _span > 0 ? span / _span : 1);
            _span = span;
        }
        else if (_span > 0 || Clock.Real - _last > Rests)
        {
            End();
        }
    }

    public static void End()
    {
        _span = 0;
        if (_target is null) return;
        Tell(PinchState.Ended, 1);
        _target = Event.Hit = null;
    }

    private static void Begin(Vector2 focus)
    {
        Event.Focus = Event.Position = focus;
        if (_target is not null) return;
        Event.Hit = EventSystem.Top(focus);
        _target = Events.Find<IPinch>(Event.Hit);
        Tell(PinchState.Began, 1);
    }

    private static void Tell(PinchState state, float zoom)
    {
        (Event.State, Event.Zoom) = (state, zoom);
        if (_target.Alive()) Events.Send<IPinch>(_target, Event, static (x, e) => x.OnPinch(e));
    }

    private static void Reset()
    {
        _target = Event.Hit = null;
        (_span, _last) = (0, 0);
    }
}
