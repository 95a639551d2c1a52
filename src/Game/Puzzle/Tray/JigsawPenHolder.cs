namespace QuietPieces.Game.Puzzle;

/// <summary>The tray: a row of the pieces that are still to be placed.</summary>
public sealed partial class JigsawPenHolder : Component
{
    /// <summary>The band below the board. The board's size follows from it, and saved places follow from that.</summary>
    public static float BottomHeight => 244;
}
