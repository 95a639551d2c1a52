namespace QuietPieces.Story;

/// <summary>Something that moves by itself, for as long as it is watched.</summary>
public interface IRests
{
    void Rest(bool still);
}

/// <summary>
/// A scene that isn't touched for a minute stands still until the pointer moves, and so does one behind a puzzle. Then nothing is drawn.
/// While it moves it does so in twenty steps a second: the difference can't be seen, and a computer without a graphics card feels it.
/// </summary>
public sealed class SceneRest : Component
{
    private const double StepsPerSecond = 20;

    /// <summary>Seconds without any input.</summary>
    [Setting] public float RestsAfter = 60;
    private Vector2 _pointer;
    private float _idle;
    private bool _isCovered;

    /// <summary>One frame of a few: whatever moves by itself moves in the same one, and the others draw nothing.</summary>
    public static bool IsBeat => Math.Floor(Clock.Time * StepsPerSecond) > Math.Floor((Clock.Time - Clock.Delta) * StepsPerSecond);

    public bool IsResting { get; private set; }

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

/// <summary>Plays its object's animator in the steps of the scene, for loops that aren't waited for.</summary>
public sealed class PlaysInSteps : Component, IRests
{
    private StateAnimator? _animator;
    private float _owed;
    private bool _still;

    public void Rest(bool still) => _still = still;

    protected override void OnFrame()
    {
        _animator ??= Owner.Get<StateAnimator>()!;
        _owed += Clock.Delta;
        bool moves = !_still && Clock.Delta > 0 && SceneRest.IsBeat;
        _animator.Speed = moves ? _owed / Clock.Delta : 0;
        if (moves || _still) _owed = 0;
    }

    protected override void OnDisable()
    {
        if (_animator is not null) _animator.Speed = 1;
    }
}
