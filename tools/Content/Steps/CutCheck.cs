namespace QuietPieces.Content;

/// <summary>Every cut covers the whole picture, and the round ones are those that their table describes.</summary>
internal static class CutCheck
{
    /// <summary>Of the ground, along the cuts.</summary>
    private const float MayShow = 0.1f;

    private static readonly Dictionary<string, (int[] Parts, int Border, int Touching)> Numbers = new()
    {
        ["round36"] = ([36], 20, 60),
        ["round64"] = ([32, 32], 28, 112),
        ["round102"] = ([26, 25, 25, 26], 37, 266),
        ["round144"] = ([36, 36, 36, 36], 44, 264),
    };

    public static void Square(JigsawPictureInfo cut)
    {
        float shows = Showing(JigsawUtility.GetRowCount(cut.Difficulty) * 48, SquareCut.Paths(cut));
        if (shows > MayShow) throw new FaultException(Sources.Code("Puzzle/Cut/PieceOutline.cs"), 1, "QP30", $"cut into {cut.PieceCount}, a picture lets {shows:0%} of the ground through");
    }

    public static void Round(RoundCut cut)
    {
        string file = Sources.Code("Puzzle/Cut/RoundCut.cs");
        var (parts, border, touching) = Numbers[cut.Name];
        int[] found = [.. cut.Pieces.GroupBy(p => p.Part).OrderBy(g => g.Key).Select(g => g.Count())];
        if (!found.SequenceEqual(parts)) throw new FaultException(file, 1, "QP31", $"{cut.Name} has parts of {string.Join(", ", found)} pieces");
        if (cut.Pieces.Count(p => p.Border) != border || cut.Touching.Count != touching) throw new FaultException(file, 1, "QP31",
            $"{cut.Name} has {cut.Pieces.Count(p => p.Border)} pieces on its border and {cut.Touching.Count} pairs that touch");
        // Corners lie between pixels: elsewhere a corner's one pixel comes out too light now and then.
        float shows = Showing(1152, cut.Paths());
        if (shows > MayShow) throw new FaultException(file, 1, "QP30", $"{cut.Name} lets {shows:0%} of the ground through");
    }

    /// <summary>The most that any pixel shows of the ground below all pieces, with their masks doubled as the game doubles them.</summary>
    private static float Showing(int side, IEnumerable<SKPath> pieces)
    {
        float[] ground = new float[side * side];
        Array.Fill(ground, 1);
        foreach (var path in pieces)
        {
            using (path)
            {
                path.Transform(SKMatrix.CreateScale(side, side));
                var box = SKRectI.Ceiling(path.TightBounds, true);
                box = SKRectI.Intersect(box, new SKRectI(0, 0, side, side));
                using var mask = new SKBitmap(new SKImageInfo(box.Width, box.Height, SKColorType.Alpha8, SKAlphaType.Premul));
                mask.Erase(SKColors.Transparent);
                using (var canvas = new SKCanvas(mask))
                {
                    using var white = Easel.Fill(SKColors.White);
                    canvas.Translate(-box.Left, -box.Top);
                    canvas.DrawPath(path, white);
                }

                var alpha = mask.GetPixelSpan();
                for (int y = 0; y < box.Height; y++)
                {
                    for (int x = 0; x < box.Width; x++) ground[(box.Top + y) * side + box.Left + x] *= 1 - Math.Min(1, alpha[y * mask.RowBytes + x] * 2 / 255f);
                }
            }
        }

        return ground.Max();
    }
}
