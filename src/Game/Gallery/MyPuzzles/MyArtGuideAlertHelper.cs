namespace QuietPieces.Game.Gallery;

/// <summary>Shows once where the own puzzles are. Off.</summary>
public static class MyArtGuideAlertHelper
{
    public static void SetHasShown(bool shown) { }
}
