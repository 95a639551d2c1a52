namespace QuietPieces.Engine;

/// <summary>A type that keeps static state registers a reset, so one process can play several runs of the game.</summary>
public static class Statics
{
    private static readonly Lock Gate = new();
    private static readonly List<Action> Resets = [];

    public static void OnReset(Action reset)
    {
        lock (Gate) Resets.Add(reset);
    }

    /// <summary>Latest first: what came later stands on what was there before.</summary>
    public static void Reset()
    {
        Action[] resets;
        lock (Gate) resets = [.. Resets];
        for (int i = resets.Length - 1; i >= 0; i--)
        {
            try
            {
                resets[i]();
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
        }
    }
}
