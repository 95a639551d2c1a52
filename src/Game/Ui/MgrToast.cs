namespace QuietPieces.Game.Ui;

/// <summary>Short messages at the edge of the screen.</summary>
public static class MgrToast
{
    public static void Clear() { }
}
