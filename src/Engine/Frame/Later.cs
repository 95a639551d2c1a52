namespace QuietPieces.Engine;

/// <summary>Deferred calls in game time.</summary>
public static class Later
{
    private static List<Action> _late = [];
    private static List<Action> _running = [];

    static Later() => Statics.OnReset(() => _late.Clear());

    /// <summary>
    /// Never runs inside the call, and dies with its owner: without a word, and also where that only becomes inactive, as a page does behind another one.
    /// What must happen gets no owner.
    /// </summary>
    public static Routine After(float seconds, Action action, SceneObject? owner = null)
    {
        var routine = new Routine(Steps(seconds, action), owner: owner);
        if (owner is not null && !owner.ActiveInScene)
        {
            routine.Stop();
            return routine;
        }

        return Scheduler.Start(routine);
    }

    /// <summary>Behind the late callbacks of this frame; asked for there or later, in the next one.</summary>
    public static void LateThisFrame(Action action) => _late.Add(action);

    internal static void RunLateCalls()
    {
        if (_late.Count == 0) return;
        (_late, _running) = (_running, _late);
        MainThread.RunAll(_running);
    }

    private static IEnumerator<Wait?> Steps(float seconds, Action action)
    {
        yield return Wait.Seconds(seconds);
        action();
    }
}
