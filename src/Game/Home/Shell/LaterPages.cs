namespace QuietPieces.Game.Home;

/// <summary>Doors to places that don't exist yet. Whoever brings such a place replaces its line.</summary>
public static class LaterPages
{
    /// <summary>Opens nothing; whoever waits for the page goes on.</summary>
    public static bool Open(string name, Action? finish)
    {
        QelLog.LogTrace($"There is no page {name} yet");
        finish?.Invoke();
        return false;
    }
}
