namespace QuietPieces.Game.Play;

/// <summary>The page on which a puzzle is played.</summary>
public sealed partial class JigsawSlide : Component
{
    /// <summary>The band that stays free for the bar at the top. The board's size follows from it, and saved places follow from that.</summary>
    public static float TopBgHigh => 150;
}
