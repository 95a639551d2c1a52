using System.Runtime.CompilerServices;

namespace QuietPieces.Engine;

/// <summary>Anything that takes time. A routine yields it, an async method awaits it. What was stopped counts as done.</summary>
public abstract class Wait
{
    /// <summary>Until the routines of the next frame.</summary>
    public static Wait Frame { get; } = new NextFrame(Stage.Frame);

    /// <summary>Until this frame has been drawn.</summary>
    public static Wait FrameEnd { get; } = new NextFrame(Stage.FrameEnd);

    /// <summary>Until the next step of 0.02 s.</summary>
    public static Wait FixedStep { get; } = new NextFrame(Stage.FixedStep);

    public abstract bool Done { get; }

    internal virtual Stage Resumes => Stage.Frame;

    /// <summary>Seconds until it is over, where that is known.</summary>
    internal virtual double Left => double.PositiveInfinity;

    /// <summary>Game time. Never ends in the frame in which it began.</summary>
    public static Wait Seconds(float s) => new Timed(s, real: false);

    public static Wait RealSeconds(float s) => new Timed(s, real: true);

    /// <summary>Asked once a frame, from the next one on.</summary>
    public static Wait Until(Func<bool> test) => new Condition(test);

    public WaitAwaiter GetAwaiter() => new(this);

    internal enum Stage
    {
        Frame,
        FixedStep,
        FrameEnd,
    }

    private sealed class NextFrame(Stage stage) : Wait
    {
        // The scheduler itself lets everybody wait at least once, and nothing more is asked here.
        public override bool Done => true;

        internal override Stage Resumes => stage;
    }

    private sealed class Timed(float seconds, bool real) : Wait
    {
        private readonly double _end = (real ? Clock.Real : Clock.Time) + seconds;
        private readonly int _began = Clock.Frame;

        public override bool Done => Clock.Frame > _began && Left <= 1e-6;

        internal override double Left => _end - (real ? Clock.Real : Clock.Time);
    }

    private sealed class Condition(Func<bool> test) : Wait
    {
        private bool _done;

        public override bool Done => _done = _done || test();
    }
}

/// <summary>Lets async methods await a Wait; they go on where a routine would.</summary>
public readonly struct WaitAwaiter(Wait wait) : INotifyCompletion
{
    /// <summary>Only a routine that has ended lets its waiters go on within the same call.</summary>
    public bool IsCompleted => wait is Routine { Done: true };

    public void OnCompleted(Action continuation) => Scheduler.Add(wait, continuation);

    public void GetResult()
    {
    }
}
