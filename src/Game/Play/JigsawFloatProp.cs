namespace QuietPieces.Game.Play;

/// <summary>Hints that float across the board. Off.</summary>
public static class JigsawFloatProp
{
    public static bool IsFloatPropShowing() => false;
}
