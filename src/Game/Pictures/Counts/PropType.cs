namespace QuietPieces.Game.Pictures;

/// <summary>What a prop is.</summary>
public enum PropType
{
    Default,
    Fixed,
    Bomb,
    Float,
    MagicPen,
    Preview,
}
