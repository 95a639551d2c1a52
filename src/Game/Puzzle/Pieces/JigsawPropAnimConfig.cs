namespace QuietPieces.Game.Puzzle;

public static class JigsawPropAnimConfig
{
    /// <summary>Seconds until a piece that a hint flies in is fully there.</summary>
    public const float ImageShownTime = 0.13333334f;
}
