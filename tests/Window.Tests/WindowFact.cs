namespace QuietPieces.Window.Tests;

/// <summary>Needs a screen and a pointer that nobody else uses. ./test brings both.</summary>
public sealed class WindowFactAttribute : FactAttribute
{
    public WindowFactAttribute()
    {
        if (Environment.GetEnvironmentVariable("QUIET_PIECES_SCREEN") != "1") Skip = "There is no virtual screen. ./test starts one.";
    }
}
