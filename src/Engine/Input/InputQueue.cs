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
}

/// <summary>What the host reports between frames. Places are screen points.</summary>
internal readonly record struct InputReport(InputKind Kind, int Pointer = 0, Vector2 Place = default, Vector2 Amount = default, Key Key = default, string Text = "");

/// <summary>Takes reports between frames and delivers them at the start of the next one.</summary>
internal static class InputQueue
{
    private static readonly Lock Gate = new();
    private static readonly List<Pointer> Pointers = [];
    private static List<InputReport> _reports = [];
    private static List<InputReport> _now = [];

    static InputQueue() => Statics.OnReset(Reset);

    public static IReadOnlyList<Pointer> All => Pointers;

    public static void Add(in InputReport report)
    {
        lock (Gate) _reports.Add(report);
        MainThread.Woken?.Invoke();
    }

    public static void Deliver()
    {
        lock (Gate) (_reports, _now) = (_now, _reports);
        Input.BeginFrame();
        bool open = EventSystem.IsOpen;
        if (!open) Release();
        foreach (var report in _now)
        {
            try
            {
                Take(report, open);
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
        }

        _now.Clear();
        if (!open) return;
        // All moves of a frame arrive as one event.
        foreach (var pointer in Pointers) pointer.Settle();
        Wheel.Advance();
    }

    /// <summary>The window lost its focus, or input is closed: whatever is held is let go, without a click.</summary>
    public static void Release()
    {
        foreach (var pointer in Pointers) pointer.Cancel();
        Wheel.Stop();
    }

    public static Pointer PointerOf(int id)
    {
        foreach (var pointer in Pointers)
        {
            if (pointer.Id == id) return pointer;
        }

        var made = new Pointer(id);
        Pointers.Add(made);
        return made;
    }

    private static void Take(in InputReport report, bool open)
    {
        if (report.Kind == InputKind.Move)
        {
            PointerOf(report.Pointer).MoveTo(report.Place);
            return;
        }

        if (!open) return;
        switch (report.Kind)
        {
            case InputKind.Press:
                if (!Input.MultiTouch && Input.Held) return;
                PointerOf(report.Pointer).Press(report.Place);
                break;
            case InputKind.Release:
                PointerOf(report.Pointer).Release(report.Place);
                break;
            case InputKind.Wheel:
                PointerOf(0).MoveTo(report.Place);
                Wheel.Turn(report.Amount);
                break;
            case InputKind.Pinch:
                PointerOf(0).MoveTo(report.Place);
                Wheel.Pinch(report.Place, report.Amount.X);
                break;
            case InputKind.Key:
                Input.Press(report.Key);
                break;
            case InputKind.Text:
                Input.Type(report.Text);
                break;
        }
    }

    private static void Reset()
    {
        lock (Gate) _reports.Clear();
        Pointers.Clear();
        Wheel.Reset();
    }
}
