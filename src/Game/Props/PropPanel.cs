namespace QuietPieces.Game.Props;

/// <summary>Dims the play page around a hint. For now it only knows where the hint button hangs.</summary>
public sealed class PropPanel : Component
{
    public static PropPositionType GetPropPositionType() => PropPositionType.TopRight;
}
