namespace QuietPieces.Engine;

internal enum InputKind
{
    Move,
    Press,
    Release,
    Wheel,
    Pinch,
    Key,
    Text,

    /// <summary>An amount of 0 is a lost focus.</summary>
    Focus,

    /// <summary>An amount of 0 is a window that can be seen again.</summary>
    Pause,
}

/// <summary>What the host reports between frames. Places are screen points. Pointer 0 is the mouse, all others are fingers.</summary>
internal readonly record struct InputReport(InputKind Kind, int Pointer = 0, Vector2 Place = default, Vector2 Amount = default, Key Key = default, string Text = "", Modifiers With = default);

/// <summary>Takes reports between frames and delivers them at the start of the next one, in their order.</summary>
internal static class InputQueue
{
    private static readonly Lock Gate = new();
    private static readonly List<Pointer> Pointers = [];
    private static List<InputReport> _reports = [];
    private static List<InputReport> _now = [];

    static InputQueue() => Statics.OnReset(Reset);

    /// <summary>Asked in every frame: a list, so that a loop over it takes no memory.</summary>
    public static List<Pointer> All => Pointers;

    /// <summary>When the player did something last, in real time.</summary>
    public static double LatestAt { get; private set; }

    /// <summary>Where something was pointed at last.</summary>
    public static Vector2 Latest { get; private set; }

    public static void Add(in InputReport report)
    {
        lock (Gate) _reports.Add(report);
    }

    public static void Deliver()
    {
        lock (Gate) (_reports, _now) = (_now, _reports);
        Input.BeginFrame();
        if (!EventSystem.IsOpen) Release();
        foreach (var report in _now)
        {
            try
            {
                Take(report, EventSystem.IsOpen);
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
        }

        _now.Clear();
        if (!EventSystem.IsOpen) return;
        // All moves of a frame arrive as one event.
        foreach (var pointer in Pointers) pointer.Settle();
        Wheel.Advance();
        Pinching.Advance();
    }

    /// <summary>The window lost its focus, or input is closed: whatever is held is let go, without a click.</summary>
    public static void Release()
    {
        foreach (var pointer in Pointers) pointer.Cancel();
        Wheel.Stop();
        Pinching.End();
    }

    public static Pointer PointerOf(int id)
    {
        if (Known(id) is { } known) return known;
        var made = new Pointer(id);
        Pointers.Add(made);
        return made;
    }

    private static Pointer? Known(int id)
    {
        foreach (var pointer in Pointers)
        {
            if (pointer.Id == id) return pointer;
        }

        return null;
    }

    private static void Take(in InputReport report, bool open)
    {
        if (report.Kind is not (InputKind.Focus or InputKind.Pause)) LatestAt = Clock.Real;
        switch (report.Kind)
        {
            case InputKind.Focus:
                AppEvents.Focus(report.Amount.X != 0);
                return;
            case InputKind.Pause:
                AppEvents.Pause(report.Amount.X != 0);
                return;
            case InputKind.Move:
                PointAt(report);
                return;
            case InputKind.Release when report.Pointer != 0:
                Lift(report, open);
                return;
        }

        if (!open) return;
        switch (report.Kind)
        {
            case InputKind.Press:
                if (!Input.MultiTouch && Input.Held) return;
                Latest = report.Place;
                PointerOf(report.Pointer).Press(report.Place);
                break;
            case InputKind.Release:
                PointerOf(0).Release(report.Place);
                break;
            case InputKind.Wheel:
                PointAt(report);
                Wheel.Turn(report.Amount);
                break;
            case InputKind.Pinch:
                PointAt(report);
                Pinching.Zoom(report.Place, report.Amount.X);
                break;
            case InputKind.Key:
                Input.Press(report.Key, report.With);
                break;
            case InputKind.Text:
                Input.Type(report.Text);
                break;
        }
    }

    private static void PointAt(in InputReport report)
    {
        // A finger that didn't count when it came down doesn't count later.
        if ((report.Pointer == 0 ? PointerOf(0) : Known(report.Pointer)) is not { } pointer) return;
        pointer.MoveTo(report.Place);
        Latest = report.Place;
    }

    private static void Lift(in InputReport report, bool open)
    {
        if (Known(report.Pointer) is not { } finger) return;
        // Whoever answers a click asks where it was, and another finger may have moved since.
        Latest = report.Place;
        if (open) finger.Release(report.Place);
        finger.Leave();
        Pointers.Remove(finger);
    }

    private static void Reset()
    {
        lock (Gate) _reports.Clear();
        Pointers.Clear();
        (Latest, LatestAt) = (default, 0);
    }
}
