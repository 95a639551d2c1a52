namespace QuietPieces.Engine;

/// <summary>A key, or a text that was typed or pasted.</summary>
public readonly record struct Stroke(Key? Key, string Text, Modifiers With = Modifiers.None);

/// <summary>Pointer and keys as they are in this frame.</summary>
public static class Input
{
    private static readonly HashSet<Key> Keys = [];
    private static readonly List<Taker> Takers = [];
    private static readonly List<Stroke> AllStrokes = [];

    static Input() => Statics.OnReset(Reset);

    /// <summary>Pointers that are held. The left mouse button is one.</summary>
    public static int Touches
    {
        get
        {
            int count = 0;
            foreach (var pointer in InputQueue.All) count += pointer.Held ? 1 : 0;
            return count;
        }
    }

    /// <summary>Where the mouse or the latest finger is.</summary>
    public static Vector2 Pointer => InputQueue.Latest;

    /// <summary>When anything came from the player last: a move, a key, a turn of the wheel. In real time.</summary>
    public static double LatestAt => InputQueue.LatestAt;

    public static bool Held => Touches > 0;

    /// <summary>Some of a turn of the wheel is left. In the frame that hands out the last of it this is false already.</summary>
    public static bool Scrolling => Wheel.Turning;

    /// <summary>Off: while one is held, further presses don't count.</summary>
    public static bool MultiTouch { get; set; } = true;

    /// <summary>Set while a field wants text.</summary>
    public static bool Typing
    {
        get => field;
        set
        {
            if (field == value) return;
            field = value;
            TypingChanged?.Invoke(value);
        }
    }

    /// <summary>What was typed or pasted in this frame.</summary>
    public static string Typed { get; private set; } = "";

    /// <summary>Where the next character appears, in screen points: input methods open beside it.</summary>
    public static Rect Caret
    {
        get => field;
        set
        {
            if (field == value) return;
            field = value;
            CaretChanged?.Invoke(value);
        }
    }

    /// <summary>Keys and texts of this frame in their order: a quick hand types several between two slow frames.</summary>
    public static IReadOnlyList<Stroke> Strokes => AllStrokes;

    public static int DragThreshold { get; set; } = 10;

    /// <summary>Set by a host that shows a keyboard or an input method.</summary>
    internal static Action<bool>? TypingChanged { get; set; }

    internal static Action<Rect>? CaretChanged { get; set; }

    public static Touch Touch(int i)
    {
        foreach (var pointer in InputQueue.All)
        {
            if (pointer.Held && i-- == 0) return new Touch(pointer.Id, pointer.Place, pointer.Delta);
        }

        throw new ArgumentOutOfRangeException(nameof(i));
    }

    /// <summary>True in the frame in which the key went down.</summary>
    public static bool Down(Key key) => Keys.Contains(key);

    /// <summary>
    /// For what covers everything: whatever is held is let go, and until the result is disposed all keys go to the last listener that asked, and to no other.
    /// The function keys stay with everybody.
    /// </summary>
    public static IDisposable Take(Action<Key> keys)
    {
        InputQueue.Release();
        var taker = new Taker(keys);
        Takers.Add(taker);
        return taker;
    }

    internal static void BeginFrame()
    {
        Keys.Clear();
        AllStrokes.Clear();
        Typed = "";
    }

    internal static void Press(Key key, Modifiers with = Modifiers.None)
    {
        if (Takers.Count > 0 && key is < Key.F1 or > Key.F12)
        {
            Takers[^1].Keys(key);
            return;
        }

        Keys.Add(key);
        AllStrokes.Add(new Stroke(key, "", with));
    }

    internal static void Type(string text)
    {
        if (!Typing || Takers.Count > 0) return;
        Typed += text;
        AllStrokes.Add(new Stroke(null, text));
    }

    private static void Reset()
    {
        BeginFrame();
        Takers.Clear();
        MultiTouch = true;
        TypingChanged = null;
        CaretChanged = null;
        Typing = false;
        Caret = default;
        DragThreshold = 10;
    }

    private sealed class Taker(Action<Key> keys) : IDisposable
    {
        public Action<Key> Keys => keys;

        public void Dispose() => Takers.Remove(this);
    }
}
