namespace QuietPieces.Engine;

/// <summary>Moves all tweens that no sequence holds, in the order in which they were made.</summary>
internal static class TweenRunner
{
    private static readonly List<Tween> Running = [];

    static TweenRunner() => Statics.OnReset(Running.Clear);

    public static int Count => Running.Count;

    public static bool AllPaused => Running.TrueForAll(static t => t.IsPaused);

    public static void Add(Tween tween) => Running.Add(tween);

    public static void Remove(Tween tween)
    {
        // Almost always the newest one.
        for (int i = Running.Count - 1; i >= 0; i--)
        {
            if (!ReferenceEquals(Running[i], tween)) continue;
            Running.RemoveAt(i);
            return;
        }
    }

    public static void Advance()
    {
        int count = Running.Count;
        if (count == 0) return;
        for (int i = 0; i < count && i < Running.Count; i++)
        {
            var tween = Running[i];
            float seconds = tween.Fresh ? 0 : tween.IsUnscaled ? Clock.UnscaledDelta : Clock.Delta;
            tween.Fresh = false;
            try
            {
                tween.Tick(seconds);
            }
            catch (Exception e)
            {
                // A value that can't be set any more ends its tween only.
                Log.Exception(e);
                tween.Kill();
            }
        }

        Running.RemoveAll(static t => t.Done);
    }

    public static void Kill(object target)
    {
        for (int i = 0; i < Running.Count; i++) Running[i].KillOf(target);
    }

    public static void Each(object target, Action<Tween> action)
    {
        for (int i = 0; i < Running.Count; i++)
        {
            if (!Running[i].Done && Running[i].IsOf(target)) action(Running[i]);
        }
    }
}
