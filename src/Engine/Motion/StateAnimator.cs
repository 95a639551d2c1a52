namespace QuietPieces.Engine;

/// <summary>When an animator goes on to the next state.</summary>
public sealed record When
{
    private When(string? name, int? value) => (Name, Value) = (name, value);

    /// <summary>The state's clip is over.</summary>
    public static When Ended { get; } = new(null, null);

    internal string? Name { get; }

    internal int? Value { get; }

    public static When Trigger(string name) => new(name, null);

    public static When Is(string name, int value) => new(name, value);
}

/// <summary>Clips as states, for the few pages that need them. The first state is the one it begins with.</summary>
public sealed class StateAnimator : Component, IMoving
{
    [Setting] private List<StateInfo> _states = [];
    [Setting] private List<Way> _ways = [];
    [Setting] private float _speed = 1;
    private readonly Handlers _handlers = new();
    private readonly HashSet<string> _triggers = [];
    private readonly Dictionary<string, int> _values = [];
    private StateInfo? _now;
    private ClipRun? _run;

    public float Speed
    {
        get => _speed;
        set => _speed = value;
    }

    bool IMoving.IsMoving => Live && (_run is { Done: false } || Next() is not null);

    public void State(string name, Clip? clip, bool loop = false) => _states.Add(new StateInfo(name, clip, loop));

    public void Go(string from, string to, When when) => _ways.Add(new Way(from, to, when));

    /// <summary>Stays set until a way has used it.</summary>
    public void Fire(string trigger)
    {
        _triggers.Add(trigger);
        if (Live) Motion.Add(this);
    }

    public void Set(string name, int value)
    {
        _values[name] = value;
        if (Live) Motion.Add(this);
    }

    public void Play(string state)
    {
        if (_states.Find(s => s.Name == state) is not { } found) return;
        _run?.Stop();
        _now = found;
        _run = found.Clip is null ? null : new ClipRun(found.Clip, Owner, h => _handlers.Call(h, Owner), _speed < 0 ? found.Clip.Length : 0, found.Loop);
        if (Live) Motion.Add(this);
    }

    public bool Has(string state) => _states.Exists(s => s.Name == state);

    public void On(string handler, Action action) => _handlers.On(handler, action);

    void IMoving.Move()
    {
        if (!Live) return;
        _run?.Move(Clock.Delta * _speed);
        if (Next() is not { } way) return;
        if (way.When is { Name: { } name, Value: null }) _triggers.Remove(name);
        Play(way.To);
    }

    protected internal override void OnEnable()
    {
        if (_now is null && _states.Count > 0) Play(_states[0].Name);
        else Motion.Add(this);
    }

    protected internal override void OnDestroy() => _run?.Stop();

    private Way? Next()
    {
        if (_now is null) return null;
        foreach (var way in _ways)
        {
            if (way.From == _now.Name && IsOpen(way.When)) return way;
        }

        return null;
    }

    private bool IsOpen(When when)
    {
        if (when.Name is null) return _run is null || _run.Done;
        return when.Value is { } value ? _values.GetValueOrDefault(when.Name) == value : _triggers.Contains(when.Name);
    }

    private sealed record StateInfo(string Name, Clip? Clip, bool Loop);

    private sealed record Way(string From, string To, When When);
}
