namespace QuietPieces.Base.Spare;

/// <summary>Knows how busy the player's hands are. Every state asks for the same frame rate.</summary>
public sealed class FrameFSM : Component
{
    private const int Rate = 60;
    private const float Long = 5;
    private const float Short = 1;
    private float _timeCount = Long;

    public enum E_FrameState
    {
        Slow,
        Normal,
        Accelerate,
    }

    public enum E_OptType
    {
        Touch,
        Move,
    }

    public E_FrameState State { get; private set; }

    public static FrameFSM Create() => new SceneObject(nameof(FrameFSM)).Add<FrameFSM>();

    public void HandleInput(E_OptType optType) => Enter(
        State == E_FrameState.Accelerate || (State == E_FrameState.Normal && optType == E_OptType.Move) ? E_FrameState.Accelerate : E_FrameState.Normal);

    public void Close() => Owner.Destroy();

    protected override void OnAwake() => Clock.TargetRate = Rate;

    protected override void OnFrame()
    {
        if (_timeCount < 0 || (_timeCount -= Clock.Delta) >= 0) return;
        if (State == E_FrameState.Accelerate) Enter(E_FrameState.Normal);
        else State = E_FrameState.Slow;
    }

    private void Enter(E_FrameState state)
    {
        Clock.TargetRate = Rate;
        State = state;
        _timeCount = state == E_FrameState.Accelerate ? Short : Long;
    }
}
