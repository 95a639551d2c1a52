namespace QuietPieces.Engine;

/// <summary>One clip on one tree, being played. Others wait for it.</summary>
internal sealed class ClipRun : Wait
{
    private readonly Clip _clip;
    private readonly (SceneObject Object, ClipTrack Track)[] _bound;
    private readonly Action<string> _call;
    private readonly bool _loop;
    private bool _fresh = true;
    private bool _done;

    public ClipRun(Clip clip, SceneObject root, Action<string> call, float from, bool loop)
    {
        (_clip, _call, _loop, Time) = (clip, call, loop, from);
        _bound = Bind(clip, root);
    }

    public override bool Done => _done;

    public float Time { get; private set; }

    public Clip Clip => _clip;

    /// <summary>A curve whose object is missing is skipped.</summary>
    public static void Sample(Clip clip, SceneObject root, float time) => Show(Bind(clip, root), time);

    public void Stop() => _done = true;

    public void Move(float seconds)
    {
        if (_done) return;
        float before = Time;
        if (!_fresh) Time += seconds;
        bool first = _fresh;
        _fresh = false;
        bool over = seconds >= 0 ? Time >= _clip.Length - 1e-5f : Time <= 0;
        Show(_bound, Math.Clamp(Time, 0, _clip.Length));
        foreach (var (time, handler) in _clip.Calls)
        {
            if (time <= Time + 1e-5f && (time > before + 1e-5f || (first && time >= before - 1e-5f))) _call(handler);
            if (_done) return;
        }

        if (!over) return;
        if (!_loop || _clip.Length <= 0)
        {
            _done = true;
            return;
        }

        Time -= _clip.Length;
        _fresh = true;
    }

    private static (SceneObject, ClipTrack)[] Bind(Clip clip, SceneObject root)
    {
        var bound = new List<(SceneObject, ClipTrack)>(clip.Tracks.Count);
        foreach (var track in clip.Tracks)
        {
            if ((track.Path.Length == 0 ? root : root.Find(track.Path)) is { } o) bound.Add((o, track));
        }

        return [.. bound];
    }

    private static void Show((SceneObject Object, ClipTrack Track)[] bound, float time)
    {
        foreach (var (o, track) in bound)
        {
            if (!o.IsDestroyed) ClipTrack.Apply(o, track.Property, track.Curve.At(time));
        }
    }
}

/// <summary>Who hears which name. A name that nobody hears is how an animation gets stuck, so it is an error.</summary>
internal sealed class Handlers
{
    private readonly Dictionary<string, Action> _actions = [];

    public void On(string handler, Action action) => _actions[handler] = _actions.TryGetValue(handler, out var other) ? other + action : action;

    public void Call(string handler, SceneObject owner)
    {
        if (!_actions.TryGetValue(handler, out var action))
        {
            Log.Error($"{owner.Path}: nobody hears \"{handler}\"");
            return;
        }

        try
        {
            action();
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }
}
