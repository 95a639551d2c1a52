namespace QuietPieces.Game.Puzzle;

public sealed partial class JigsawMetaMgr
{
    /// <summary>Scale of the pieces in the tray: the largest one fits.</summary>
    public float HolderNormalScale { get; private set; } = 1;

    /// <summary>How high a piece may be in the tray.</summary>
    public float DisplayPenHolderHeight => DifficultyInfo.ShapeType == JigsawShapeType.Normal
        ? QelXMaster.GameConfigIntValue("jigsaw_piece_size", 100) / 100f * 200
        : QelXMaster.GameConfigIntValue("alien_jigsaw_piece_height", 244);

    public void InitMetaHolderSize()
    {
        var largest = new Vector2(-1);
        foreach (var meta in _metas.Values) largest = Vector2.Max(largest, meta.PanelSize);
        HolderNormalScale = MathF.Min(DisplayPenHolderHeight / largest.Y, DisplayPenHolderHeight / largest.X);
    }
}
