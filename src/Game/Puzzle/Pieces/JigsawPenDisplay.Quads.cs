namespace QuietPieces.Game.Puzzle;

// Everything that draws pieces builds its quads here. Who draws sets the shape, the matrix and the ring first; they count for one mesh.
public sealed partial class JigsawPenDisplay
{
    static JigsawPenDisplay() => Statics.OnReset(static () => ShapeInfo = null);

    public static IJigsawShapeInfo? ShapeInfo { get; set; }

    public static Matrix3x2 VertexMatrix { get; set; } = Matrix3x2.Identity;

    /// <summary>X is the weight of the ring. The effect finds the piece's number behind it.</summary>
    public static Vector2 UV2 { get; set; }

    public static void DrawPieceAtRect(MeshBuilder m, Rect rect, Color32 color, int index)
    {
        var info = ShapeInfo!;
        AddQuad(m, rect, color, info.GetMainUV(index), info.GetMaskUV(index), new(UV2.X, index));
    }

    /// <summary>The piece's shape in one colour. A soft one is a shadow.</summary>
    public static void DrawMaskAtRect(MeshBuilder m, Rect rect, Color32 color, int index, bool soft = false) =>
        AddQuad(m, rect, color, ShapeInfo!.GetMaskUV(index), default, new(soft ? 1 : 0, index));

    public static void DrawPieceWithRectTrans(MeshBuilder m, RectTransform picture, Color32 color, int index) => DrawPieceAtRect(m, GetRect(index, picture), color, index);

    public static void DrawMaskWithRectTrans(MeshBuilder m, RectTransform picture, Color32 color, int index) => DrawMaskAtRect(m, GetRect(index, picture), color, index);

    /// <summary>Where a piece lies in a rectangle that is as wide as the picture.</summary>
    public static Rect GetRect(int index, RectTransform picture)
    {
        float width = picture.Rect.Width;
        Vector2 aim = ShapeInfo!.GetAimPos(index) * width, size = ShapeInfo.GetPanelSize(index) * width;
        return new(aim.X - size.X / 2, aim.Y - size.Y / 2, size.X, size.Y);
    }

    /// <summary>Bottom left, top left, top right, bottom right: the effect relies on it.</summary>
    private static void AddQuad(MeshBuilder m, Rect rect, Color32 color, Rect uv, Rect mask, Vector2 last)
    {
        var matrix = VertexMatrix;
        int first = m.Add(Vector2.Transform(rect.Min, matrix), color, uv.Min, mask.Min, last);
        m.Add(Vector2.Transform(new(rect.X, rect.Top), matrix), color, new(uv.X, uv.Top), new(mask.X, mask.Top), last);
        m.Add(Vector2.Transform(rect.Max, matrix), color, uv.Max, mask.Max, last);
        m.Add(Vector2.Transform(new(rect.Right, rect.Y), matrix), color, new(uv.Right, uv.Y), new(mask.Right, mask.Y), last);
        m.Triangle(first, first + 1, first + 2);
        m.Triangle(first, first + 2, first + 3);
    }
}
