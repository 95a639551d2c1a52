namespace QuietPieces.Game.Puzzle;

public sealed partial class JigsawMetaMgr
{
    /// <summary>Of square pieces in the tray, where the setting says 100 percent.</summary>
    private const float SquareHeight = 200;

    /// <summary>Scale of the pieces in the tray: the largest one fits.</summary>
    public float HolderNormalScale { get; private set; } = 1;

    /// <summary>How high a piece may be in the tray. The tray's own height is <see cref="JigsawPenHolder.TrayHeight"/>.</summary>
    public float DisplayPenHolderHeight => DifficultyInfo.ShapeType == JigsawShapeType.Normal
        ? QelXMaster.GameConfigIntValue("jigsaw_piece_size", 100) / 100f * SquareHeight
        : QelXMaster.GameConfigIntValue("alien_jigsaw_piece_height", (int)JigsawPenHolder.TrayHeight);

    public void InitMetaHolderSize()
    {
        var largest = new Vector2(-1);
        foreach (var meta in _metas.Values) largest = Vector2.Max(largest, meta.PanelSize);
        HolderNormalScale = MathF.Min(DisplayPenHolderHeight / largest.Y, DisplayPenHolderHeight / largest.X);
    }
}
