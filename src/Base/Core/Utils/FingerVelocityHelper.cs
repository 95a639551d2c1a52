namespace QuietPieces.Base.Core;

/// <summary>Remembers where the pointer was in the last frames, while anybody wants to know.</summary>
public sealed class FingerVelocityHelper : MonoSingleton<FingerVelocityHelper>
{
    private const int TrackSize = 10;
    private readonly Track _track = new();
    private Vector2 _normalFactor;
    private int _refCount;

    /// <summary>The screen point of the first touch, or (-1, -1).</summary>
    public static Vector2 GetPointerPos() => Engine.Input.Touches > 0 ? Engine.Input.Touch(0).Position : new Vector2(-1);

    public Track TrackStart()
    {
        _refCount++;
        return _track;
    }

    /// <summary>Each track is given back once.</summary>
    public void TrackStop(ref Track? track)
    {
        if (track is null) return;
        track = null;
        _refCount--;
    }

    protected override void OnAwake() => _normalFactor = new Vector2(1f / Screen.Width);

    protected override void OnFrame()
    {
        if (_refCount > 0) _track.Memory.Add(GetPointerPos() * _normalFactor);
    }

    /// <summary>The newest place first, as fractions of the screen's width.</summary>
    public sealed class Track
    {
        public CycleArray<Vector2> Memory { get; } = new(TrackSize);
    }
}
