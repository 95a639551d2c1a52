namespace QuietPieces.Engine;

/// <summary>One frame, step by step. The host gives the time and, if there is a window, draws.</summary>
internal static class GameLoop
{
    public const float FixedSeconds = 0.02f;
    private const int MostFixedSteps = 5;

    private static List<EngineObject> _dying = [];
    private static List<EngineObject> _dyingNow = [];
    private static double _fixedTime;

    static GameLoop() => Statics.OnReset(Reset);

    /// <summary>Draws the scene and shows it; set by a host with a window.</summary>
    public static Action? Draw { get; set; }

    /// <summary>Seconds until something begins by itself, as far as it was said before. A tween that shows nothing now may do so in the next frame.</summary>
    public static double Quiet => TweenRunner.AllPaused ? Scheduler.Left : 0;

    /// <summary>Before the first line of game code: claims the calling thread as the main thread.</summary>
    public static void Begin() => MainThread.Claim();

    public static void Step(float realSeconds, DateTime utcNow)
    {
        Clock.Advance(realSeconds, utcNow);
        Screen.TellWindow();
        InputQueue.Deliver();
        RunQueue();
        RunFixedSteps();
        Callbacks.Frame.Run();
        Scheduler.Run(Wait.Stage.Frame);
        Motion.Advance();
        Callbacks.LateFrame.Run();
        Later.RunLateCalls();
        Callbacks.RunFirstFrames();
        RunDestruction();
        LayoutPass.Run();
        // A larger list has brought new rows along.
        if (Callbacks.AnyFirstFrame)
        {
            Callbacks.RunFirstFrames();
            LayoutPass.Run();
        }

        if (Changes.Pending && Draw is { } draw)
        {
            Changes.Pending = false;
            draw();
        }

        Scheduler.Run(Wait.Stage.FrameEnd);
    }

    /// <summary>While the window is minimised: input and the queue, no game time.</summary>
    public static void StepMinimised(float realSeconds, DateTime utcNow)
    {
        Clock.Rest(realSeconds, utcNow);
        InputQueue.Deliver();
        RunQueue();
    }

    /// <summary>
    /// A move to the background, then the quit; the queue once more, and open work gets its time. Whatever is held is put down where it is,
    /// also in a window that had no focus to lose.
    /// </summary>
    public static void Quit()
    {
        // The last moves of the pointer still count.
        InputQueue.Deliver();
        AppEvents.Focus(false);
        InputQueue.Release();
        AppEvents.Pause(true);
        AppEvents.Quit();
        RunQueue();
        FinishWork(TimeSpan.FromSeconds(3));
        Stores.Close();
    }

    public static void DestroyLater(EngineObject o) => _dying.Add(o);

    private static void RunQueue()
    {
        Clock.EndDelays();
        Background.HandOver();
        WebRequests.HandOver();
        MainThread.Run();
        Log.HandOver();
    }

    /// <summary>Hands over what is finished, so that what builds on it is done as well: a picture is made first, and then put among the others.</summary>
    private static void FinishWork(TimeSpan atMost)
    {
        // A drive that doesn't answer must not keep the rest from going on.
        const int turnMs = 50;
        for (long end = Environment.TickCount64 + (long)atMost.TotalMilliseconds; !Background.Idle && Environment.TickCount64 < end; RunQueue())
        {
            Background.WaitForOpen(TimeSpan.FromMilliseconds(Math.Clamp(end - Environment.TickCount64, 1, turnMs)));
        }

        RunQueue();
        Background.Finish(TimeSpan.Zero);
    }

    private static void RunFixedSteps()
    {
        _fixedTime += Clock.Delta;
        for (int i = 0; i < MostFixedSteps && _fixedTime >= FixedSeconds - 1e-6; i++)
        {
            _fixedTime -= FixedSeconds;
            Callbacks.FixedStep.Run();
            Scheduler.Run(Wait.Stage.FixedStep);
        }

        if (_fixedTime >= FixedSeconds) _fixedTime = 0;
    }

    private static void RunDestruction()
    {
        while (_dying.Count > 0)
        {
            (_dying, _dyingNow) = (_dyingNow, _dying);
            foreach (var o in _dyingNow)
            {
                if (o is SceneObject scene) scene.DestroyNow();
                else if (o is Component component) component.DestroyNow();
            }

            _dyingNow.Clear();
        }
    }

    private static void Reset()
    {
        _dying.Clear();
        _fixedTime = 0;
    }
}
