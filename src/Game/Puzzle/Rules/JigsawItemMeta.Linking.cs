namespace QuietPieces.Game.Puzzle;

public sealed partial class JigsawItemMeta
{
    /// <summary>A neighbour with the same turn that lies nearly where it belongs.</summary>
    public bool CheckAbleLink(JigsawItemMeta other)
    {
        if (this == other || Direct != other.Direct || !IsIndexNear(other)) return false;
        float near = JigsawConfig.GetInstance().PieceCanLinkedDes;
        return Vector2.DistanceSquared(other._panelPos, _panelPos + GetRelativePanelPos(other)) < near * near;
    }

    /// <summary>Exactly where it belongs next to a piece that it joins.</summary>
    internal void PlaceBeside(JigsawItemMeta other) => (_panelPos, _leftAt) = (other._panelPos + other.GetRelativePanelPos(this), null);
}
