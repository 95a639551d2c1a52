namespace QuietPieces.Game.Puzzle;

/// <summary>Where a piece lies in the sheet, and where that begins in the picture.</summary>
internal readonly record struct PiecePlace(SheetSpot Spot, int Left, int Top);

/// <summary>An outline in the pixels of the sheet, with the pieces that have it.</summary>
internal sealed class PieceCut
{
    /// <summary>A share of a piece's width.</summary>
    private const float ShadowBlur = 0.05f;

    public PieceCut(OutlinePicture outline, SheetSpot spot, float cell)
    {
        (Outline, Spot, Cell) = (outline, spot, cell);
        Blur = Math.Max(1, (int)MathF.Round(cell / 4 * ShadowBlur));
        Shapes = [.. Enum.GetValues<PieceShape>().Select(Plan)];
    }

    public OutlinePicture Outline { get; }

    /// <summary>Of any of its pieces: they differ only in their place.</summary>
    public SheetSpot Spot { get; }

    /// <summary>A piece's width without its tabs.</summary>
    public float Cell { get; }

    public int Blur { get; }

    public List<PiecePlace> Pieces { get; } = [];

    /// <summary>One for each <see cref="PieceShape"/>.</summary>
    public SheetSpot[] Shapes { get; }

    public byte[] Cover { get; } = new byte[PieceSheet.CoverSide * PieceSheet.CoverSide];

    public static float Growth(PieceShape kind) => kind == PieceShape.Soft ? PieceSheet.SoftGrowth : 1;

    /// <summary>Light and shadow forgive a coarser shape.</summary>
    private SheetSpot Plan(PieceShape kind)
    {
        float growth = Growth(kind);
        Vector2 size = Spot.Quad * (kind == PieceShape.Soft ? growth / 4 : 0.5f), whole = new(MathF.Ceiling(size.X), MathF.Ceiling(size.Y)), middle = new(0.5f);
        var covered = Rect.FromCorners((Outline.Bounds.Min - middle) / growth + middle, (Outline.Bounds.Max - middle) / growth + middle);
        return SheetSpot.Around(covered, whole, default, kind == PieceShape.Soft ? Blur * 2 : 0);
    }
}
