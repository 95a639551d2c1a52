using SkiaSharp;

namespace QuietPieces.Game.Puzzle;

/// <summary>The outlines of a cut into squares, in picture units with y down. Round cuts know their own.</summary>
internal static class SquareCut
{
    public static IEnumerable<SKPath> Paths(JigsawPictureInfo cut) => Enumerable.Range(0, cut.PieceCount).Select(id => Path(cut, id));

    public static SKPath Path(JigsawPictureInfo cut, int id)
    {
        var path = PieceOutline.Piece(cut.GetNodeShape(id));
        path.Transform(At(cut, id));
        return path;
    }

    /// <summary>The cuts between the pieces, each once.</summary>
    public static SKPath Cuts(JigsawPictureInfo cut)
    {
        using var all = new SKPathBuilder();
        for (int id = 0; id < cut.PieceCount; id++)
        {
            using var cuts = PieceOutline.Cuts(JigsawPictureInfo.LettersOf(cut.GetNodeShape(id)));
            all.AddPath(cuts, At(cut, id));
        }

        return all.Detach();
    }

    private static SKMatrix At(JigsawPictureInfo cut, int id)
    {
        int rows = JigsawUtility.GetRowCount(cut.Difficulty);
        return new SKMatrix(1f / rows, 0, id % rows / (float)rows, 0, 1f / rows, id / rows / (float)rows, 0, 0, 1);
    }
}
