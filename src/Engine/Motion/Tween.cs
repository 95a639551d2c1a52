namespace QuietPieces.Engine;

public enum Loop
{
    Restart,
    PingPong,
    Continue,
}

/// <summary>Moves a value over time. Starts in the frame that made it.</summary>
public class Tween : Wait
{
    public override bool Done => throw new NotImplementedException();

    public static Tween To(Func<float> get, Action<float> set, float end, float seconds) => throw new NotImplementedException();

    public static Tween To(Func<Vector2> get, Action<Vector2> set, Vector2 end, float seconds) => throw new NotImplementedException();

    public static Tween To(Func<Color> get, Action<Color> set, Color end, float seconds) => throw new NotImplementedException();

    /// <summary>All tweens of a target.</summary>
    public static void Kill(object target) => throw new NotImplementedException();

    public static void Pause(object target) => throw new NotImplementedException();

    public static void Rewind(object target) => throw new NotImplementedException();

    public Tween Ease(Func<float, float> ease) => throw new NotImplementedException();

    public Tween Delay(float seconds) => throw new NotImplementedException();

    public Tween Loops(int count, Loop loop = Loop.Restart) => throw new NotImplementedException();

    /// <summary>Runs on real time, also while the game is frozen.</summary>
    public Tween Unscaled() => throw new NotImplementedException();

    public Tween BindTo(object target) => throw new NotImplementedException();

    public Tween OnStart(Action action) => throw new NotImplementedException();

    public Tween OnStep(Action action) => throw new NotImplementedException();

    public Tween OnComplete(Action action) => throw new NotImplementedException();

    public Tween OnKill(Action action) => throw new NotImplementedException();

    public void Pause() => throw new NotImplementedException();

    public void Play() => throw new NotImplementedException();

    public void Rewind() => throw new NotImplementedException();

    public void Goto(float seconds) => throw new NotImplementedException();

    public void Kill(bool complete = false) => throw new NotImplementedException();
}

/// <summary>Tweens, pauses and calls one after another. A sequence is a tween.</summary>
public sealed class Sequence : Tween
{
    public Sequence Append(Tween tween) => throw new NotImplementedException();

    public Sequence Join(Tween tween) => throw new NotImplementedException();

    public Sequence Insert(float at, Tween tween) => throw new NotImplementedException();

    public Sequence Interval(float seconds) => throw new NotImplementedException();

    public Sequence Call(Action action) => throw new NotImplementedException();

    public Sequence CallAt(float at, Action action) => throw new NotImplementedException();
}
