/*
 * Opens a hole around a target wide enough for the whole canvas and then closes it to the target's
 * size. SetTarget measures the target, has the subclass store the resting size and open the hole,
 * and picks how it closes. In a paused game the Shrink routine drives ShowShare at an even pace;
 * otherwise OnFrame calls Ease, which follows a damped spring. The subclasses keep the current and
 * the resting size and write them to the material.
 */
namespace QuietPieces.Story.Spare;

/// <summary>Closes a mask around a target: evenly while the game is paused, softly otherwise.</summary>
public abstract class GuidanceController : Component
{
    private readonly Vector2[] _corners = new Vector2[4];
    private Material _material = null!;
    private Routine? mShink;
    private bool isPauseGame;
    private float _shrinkTime = 0.5f;

    public RectTransform? Target { get; private set; }

    protected Material Material => _material;

    protected float ShrinkTime => _shrinkTime;

    /// <summary>Whether the mask goes on closing by itself.</summary>
    protected virtual bool Eases => true;

    public void SetTarget(RectTransform target, bool isPauseGame, float shrinkTime)
    {
        (this.isPauseGame, Target, _shrinkTime) = (isPauseGame, target, shrinkTime);
        Owner.Get<GuidanceEventPenetrate>()?.SetTarget(target);
        target.GetWorldCorners(_corners);
        for (int i = 0; i < 4; i++) _corners[i] = ToCanvas(_corners[i]);
        var center = (_corners[0] + _corners[2]) / 2;
        // Must be set before Open, which writes the opened hole to it. The owner needs an Image
        // with a material.
        _material = Owner.Get<Image>()!.Material!;
        _material.Set("_Center", new Vector4(center, 0, 0));
        TakeTarget(_corners);
        var half = new Vector2(Screen.Width, Screen.Height) / 2;
        // The order matters: RectGuidanceController takes its width from the even corners and its
        // height from the odd ones.
        Open(center, [-half, new Vector2(-half.X, half.Y), half, new Vector2(half.X, -half.Y)]);
        // A routine still closing on the last target would write to the same material.
        mShink?.Stop();
        if (isPauseGame) mShink = this.StartRoutine(Shrink());
    }

    /// <summary>Forgets the target.</summary>
    public void ClearTaget() => Target = null;

    /// <summary>How large the hole is at rest. The corners: bottom left, top left, top right, bottom right.</summary>
    protected abstract void TakeTarget(Vector2[] corners);

    /// <summary>Large enough to show the whole canvas.</summary>
    protected abstract void Open(Vector2 center, ReadOnlySpan<Vector2> canvas);

    /// <summary>How much of its way the hole has closed.</summary>
    protected abstract void ShowShare(float share);

    protected abstract void Ease();

    protected override void OnFrame()
    {
        if (!isPauseGame && Eases && _material is not null) Ease();
    }

    /// <summary>As a critically damped spring moves, without a limit to its speed.</summary>
    protected static float SmoothDamp(float current, float target, ref float velocity, float smoothTime, float seconds)
    {
        if (seconds <= 0) return current;
        // From 100 to 0 at rest, with smoothTime 0.5 and a step of 0.1: omega is 4, x is 0.4,
        // decay about 0.67 and pull 40, so next is about 93.8 and velocity about -107.
        float omega = 2 / MathF.Max(0.0001f, smoothTime), x = omega * seconds, decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        float change = current - target, pull = (velocity + omega * change) * seconds;
        velocity = (velocity - omega * pull) * decay;
        float next = target + (change + pull) * decay;
        // True while next is still on the near side of the target. Once it would pass, the value
        // lands on the target and the speed is dropped, so the hole doesn't swing back.
        if ((target > current) != (next > target)) return next;
        velocity = 0;
        return target;
    }

    /// <summary>Too small a step isn't worth a new drawing.</summary>
    protected static bool Differs(float a, float b) => MathF.Abs(a - b) >= MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)),
        8 * float.Epsilon);

    /// <summary>
    /// Moves the origin to the middle of the canvas: on a width of 1000, x = 700 becomes 200.
    /// </summary>
    private static Vector2 ToCanvas(Vector2 world) => Screen.ToScreen(world) - new Vector2(Screen.Width, Screen.Height) / 2;

    private IEnumerator<Wait?> Shrink()
    {
        // Unscaled time goes on while the game's clock is paused. A _shrinkTime of 0 skips the
        // loop, and with it the division.
        for (float t = 0; t < _shrinkTime; t += Clock.UnscaledDelta)
        {
            ShowShare(MathF.Min(t / _shrinkTime, 1));
            yield return null;
        }

        // The loop ends without having shown the full share, so the last step is made here.
        ShowShare(1);
    }
}

/// <summary>A round hole.</summary>
public sealed class CircleGuidanceController : GuidanceController
{
    private float _radius, _currentRadius, _shrinkVelocity;

    protected override bool Eases => Target != null;

    /// <summary>
    /// Half the diagonal, so that the circle holds the whole rectangle: 60 by 80 gives 50.
    /// </summary>
    protected override void TakeTarget(Vector2[] corners) => _radius = Vector2.Distance(corners[0], corners[2]) / 2;

    protected override void Open(Vector2 center, ReadOnlySpan<Vector2> canvas)
    {
        // Reaches the farthest corner of the canvas. The radius kept from before counts too, so
        // the hole never opens smaller than that.
        foreach (var corner in canvas) _currentRadius = MathF.Max(_currentRadius, Vector2.Distance(center, corner));
        Material.Set("_Slider", _currentRadius);
    }

    /// <summary>
    /// _currentRadius stays at the opened size meanwhile, which keeps the pace even: from 600 to
    /// 50, a share of 0.5 gives 325.
    /// </summary>
    protected override void ShowShare(float share) => Material.Set("_Slider", _currentRadius + (_radius - _currentRadius) * share);

    protected override void Ease()
    {
        float next = SmoothDamp(_currentRadius, _radius, ref _shrinkVelocity, ShrinkTime, Clock.Delta);
        if (!Differs(next, _currentRadius)) return;
        _currentRadius = next;
        Material.Set("_Slider", next);
    }
}

/// <summary>A square hole.</summary>
public sealed class RectGuidanceController : GuidanceController
{
    private float _targetOffsetX, _targetOffsetY, _currentOffsetX, _currentOffsetY, _shrinkVelocityX, _shrinkVelocityY;

    protected override void TakeTarget(Vector2[] corners) =>
        (_targetOffsetX, _targetOffsetY) = (Vector2.Distance(corners[0], corners[3]) / 2, Vector2.Distance(corners[0], corners[1]) / 2);

    protected override void Open(Vector2 center, ReadOnlySpan<Vector2> canvas)
    {
        for (int i = 0; i < canvas.Length; i++)
        {
            // The full distance to a corner is at least as long as its part along either axis, so
            // the hole covers the canvas: with halves of 500 and 300 around the middle, both
            // offsets become about 583.
            float distance = Vector2.Distance(center, canvas[i]);
            if (i % 2 == 0) _currentOffsetX = MathF.Max(_currentOffsetX, distance);
            else _currentOffsetY = MathF.Max(_currentOffsetY, distance);
        }

        Show(_currentOffsetX, _currentOffsetY);
    }

    protected override void ShowShare(float share) =>
        Show(_currentOffsetX + (_targetOffsetX - _currentOffsetX) * share, _currentOffsetY + (_targetOffsetY - _currentOffsetY) * share);

    protected override void Ease()
    {
        float x = SmoothDamp(_currentOffsetX, _targetOffsetX, ref _shrinkVelocityX, ShrinkTime, Clock.Delta);
        float y = SmoothDamp(_currentOffsetY, _targetOffsetY, ref _shrinkVelocityY, ShrinkTime, Clock.Delta);
        // One side that still moves is enough to draw both again.
        if (!Differs(x, _currentOffsetX) && !Differs(y, _currentOffsetY)) return;
        (_currentOffsetX, _currentOffsetY) = (x, y);
        Show(x, y);
    }

    private void Show(float x, float y)
    {
        Material.Set("_SliderX", x);
        Material.Set("_SliderY", y);
    }
}
