namespace QuietPieces.Game.Puzzle;

public sealed partial class JigsawItemMeta
{
    /// <summary>A neighbour with the same turn that lies this near to where it belongs.</summary>
    public bool CheckAbleLink(JigsawItemMeta other, float near)
    {
        if (this == other || Direct != other.Direct || !IsIndexNear(other)) return false;
        return Vector2.DistanceSquared(other._panelPos, _panelPos + GetRelativePanelPos(other)) < near * near;
    }

    /// <summary>Exactly where it belongs next to a piece that it joins.</summary>
    internal void PlaceBeside(JigsawItemMeta other) => (_panelPos, _leftAt) = (other._panelPos + other.GetRelativePanelPos(this), null);
}
