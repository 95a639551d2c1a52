namespace QuietPieces.Story;

/// <summary>Something that moves by itself, for as long as somebody looks.</summary>
public interface IRests
{
    void Rest(bool still);
}

/// <summary>
/// A scene that nobody touches for a minute stands still until the pointer moves, and so does one behind a puzzle. Then nothing is drawn.
/// While it moves it does so in twenty steps a second: nobody sees the difference, and a computer without a graphics card feels it.
/// </summary>
public sealed class SceneRest : Component
{
    public const int StepsPerSecond = 20;
    private const float RestsAfter = 60;
    private Vector2 _pointer;
    private float _idle;
    private bool _isCovered;

    public bool IsResting { get; private set; }

    /// <summary>For a tween of so many seconds that moves evenly.</summary>
    public static Func<float, float> Steps(float seconds)
    {
        float steps = MathF.Max(1, MathF.Round(seconds * StepsPerSecond));
        return t => MathF.Floor(t * steps + 1e-3f) / steps;
    }

    public void Cover(bool isCovered)
    {
        _isCovered = isCovered;
        Refresh();
    }

    protected override void OnFrame()
    {
        bool touched = Input.Pointer != _pointer || Input.Held || Input.Scrolling || Input.Down(Key.Escape);
        _pointer = Input.Pointer;
        _idle = touched ? 0 : _idle + Clock.Delta;
        Refresh();
    }

    private void Refresh()
    {
        bool still = _isCovered || _idle >= RestsAfter;
        if (still == IsResting) return;
        IsResting = still;
        Owner.Broadcast<IRests>(still ? static r => r.Rest(true) : static r => r.Rest(false));
    }
}
