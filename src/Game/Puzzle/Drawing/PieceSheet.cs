using System.Runtime.CompilerServices;

namespace QuietPieces.Game.Puzzle;

/// <summary>What there is of a piece's shape beside the piece itself, in white.</summary>
public enum PieceShape
{
    Filled,
    Outline,

    /// <summary>A shadow, in its own colour.</summary>
    Soft,
}

/// <summary>A rectangle of the texture, and the part of a piece's quad that it fills: (0, 0) is the quad's lower left, (1, 1) its upper right. The rest of the quad is empty.</summary>
public readonly record struct SheetPart(Rect Uv, Rect Place);

/// <summary>
/// One texture with every piece of a puzzle as it looks: cut out, with its rims. Baked once off the main thread; drawing is then one call.
/// </summary>
public sealed class PieceSheet : IDisposable
{
    /// <summary>The material's value that holds the texture.</summary>
    public const string Property = "_MaskTex";

    /// <summary>The area of a soft shape, measured by the piece's quad.</summary>
    internal const float SoftGrowth = 1.2f;

    /// <summary>How finely the outline is known to touches.</summary>
    internal const int CoverSide = 48;

    private static readonly ConditionalWeakTable<Texture, PieceSheet> Sheets = [];
    private readonly SheetPart[] _pieces;
    private readonly SheetPart[][] _shapes;
    private readonly byte[][] _covers;

    internal PieceSheet(Texture texture, SheetPart[] pieces, SheetPart[][] shapes, byte[][] covers, float cellShare)
    {
        (Texture, _pieces, _shapes, _covers, CellShare) = (texture, pieces, shapes, covers, cellShare);
        Sheets.Add(texture, this);
    }

    public Texture Texture { get; }

    /// <summary>Of a quad's side, the part that is the piece without its tabs.</summary>
    public float CellShare { get; }

    /// <summary>Of the part that is being played.</summary>
    internal PartArea Area { get; } = new();

    public static PieceSheet? Of(Material? material) => material?.GetTexture(Property) is { } texture && Sheets.TryGetValue(texture, out var sheet) ? sheet : null;

    /// <summary>Main thread; the work itself is done elsewhere. The outlines may be on their way already.</summary>
    internal static Task<PieceSheet> BakeAsync(Texture picture, IJigsawShapeInfo shape, Lazy<PieceOutlines>? outlines = null)
    {
        var own = PixelBuffer.Of(picture);
        return Background.Run(() =>
        {
            using (own) return new PieceSheetBaker(own, shape, outlines).Bake();
        });
    }

    public bool Has(int id) => (uint)id < (uint)_pieces.Length;

    public SheetPart GetPiece(int id) => _pieces[id];

    public SheetPart GetShape(int id, PieceShape shape) => _shapes[(int)shape][id];

    /// <summary>Whether a place of the quad, from (0, 0) at its lower left to (1, 1), belongs to the piece.</summary>
    public bool Covers(int id, Vector2 place)
    {
        int x = (int)MathF.Floor(place.X * CoverSide), y = (int)MathF.Floor((1 - place.Y) * CoverSide);
        return Has(id) && (uint)x < CoverSide && (uint)y < CoverSide && _covers[id][y * CoverSide + x] > 127;
    }

    public void Dispose()
    {
        Area.Dispose();
        Texture.Dispose();
    }
}
