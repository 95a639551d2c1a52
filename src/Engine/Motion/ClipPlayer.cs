namespace QuietPieces.Engine;

public sealed class ClipPlayer : Component, IMoving
{
    [Setting] private List<NamedClip> _clips = [];
    [Setting] private float _speed = 1;
    private readonly Handlers _handlers = new();
    private ClipRun? _run;

    public bool Playing => _run is { Done: false };

    /// <summary>Below 0 it plays backwards.</summary>
    public float Speed
    {
        get => _speed;
        set => _speed = value;
    }

    bool IMoving.IsMoving => Playing && Live;

    /// <summary>Another clip of the same name is replaced.</summary>
    public void Add(Clip clip, string name)
    {
        _clips.RemoveAll(c => c.Name == name);
        _clips.Add(new NamedClip(name, clip));
    }

    public bool Has(string name) => Find(name) is not null;

    /// <summary>Null where there is no such clip. Without a rewind it goes on where it was.</summary>
    public Wait? Play(string name, bool rewind = true)
    {
        if (Find(name) is not { } clip) return null;
        float from = !rewind && _run is { } before && ReferenceEquals(before.Clip, clip) ? before.Time : _speed < 0 ? clip.Length : 0;
        _run?.Stop();
        _run = new ClipRun(clip, Owner, h => _handlers.Call(h, Owner), from, loop: false);
        if (Live) Motion.Add(this);
        return _run;
    }

    /// <summary>Shows one moment without playing.</summary>
    public void Sample(string name, float time)
    {
        if (Find(name) is { } clip) ClipRun.Sample(clip, Owner, time);
    }

    public void Stop() => _run?.Stop();

    public void On(string handler, Action action) => _handlers.On(handler, action);

    void IMoving.Move()
    {
        if (Live) _run?.Move(Clock.Delta * _speed);
    }

    protected internal override void OnEnable()
    {
        if (Playing) Motion.Add(this);
    }

    protected internal override void OnDestroy() => _run?.Stop();

    private Clip? Find(string name)
    {
        foreach (var clip in _clips)
        {
            if (clip.Name == name) return clip.Clip;
        }

        return null;
    }

    private sealed record NamedClip(string Name, Clip Clip);
}
