namespace QuietPieces.Game.Puzzle;

/// <summary>On the picture's border, and on that of the piece's part.</summary>
[Flags]
public enum MetaType
{
    Empty = 0,
    Border = 1,
    FragmentBorder = 2,
}

/// <summary>
/// The geometry of all pieces. Places are in picture units: x from 0 to 1, y from 0 at the top down to -1.
/// Regions are fractions of a texture, from its lower left corner.
/// </summary>
public interface IJigsawShapeInfo
{
    int PieceCount { get; }

    /// <summary>Holds the outlines, white on black or on nothing.</summary>
    Texture? MaskTex { get; }

    JigsawDifficulty Difficulty { get; }

    Rect GetMaskUV(int id);

    Rect GetMainUV(int id);

    IReadOnlyList<int> GetNearID(int id);

    MetaType GetMetaType(int id);

    /// <summary>Of the quad that it is drawn on.</summary>
    Vector2 GetPanelSize(int id);

    /// <summary>Its middle, once it is solved.</summary>
    Vector2 GetAimPos(int id);

    Vector2 GetColliderSize(int id);
}
