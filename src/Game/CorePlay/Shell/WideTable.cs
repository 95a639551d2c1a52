namespace QuietPieces.Game.CorePlay;

/// <summary>
/// A wide window has room beside the board. There the buttons of a play page stand at the window's edges, one below the other,
/// and the board takes the band at the top that they leave.
/// </summary>
public static class WideTable
{
    /// <summary>Width for each height: a screen of 3:2, less its bars and a border.</summary>
    private const float From = 1.45f;

    public static bool IsOn => _Global.IsPad && Screen.Window is var window && window.Width >= From * window.Height;
}
