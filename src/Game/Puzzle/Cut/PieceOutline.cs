using SkiaSharp;

namespace QuietPieces.Game.Puzzle;

/// <summary>
/// The edge of a square piece. Cut lines are vertical or horizontal and have two forms each: four curves that differ a little, so the puzzle doesn't look stamped.
/// t runs along the line (down or to the right), n is how far the tab reaches out. The content tool draws the outlines that ship with the same curves.
/// </summary>
internal static class PieceOutline
{
    private static readonly Vector2[] Half =
    [
        new(0, 0), new(.170f, -.010f), new(.385f, -.045f), new(.400f, .015f),
        new(.411f, .059f), new(.372f, .075f), new(.372f, .120f),
        new(.372f, .185f), new(.425f, .225f), new(.500f, .225f),
    ];

    private readonly record struct Bend(float D, float A, float S);

    /// <summary>A closed outline of one cell of side 1 from (0, 0), y down. Letters: right, top, left, bottom.</summary>
    public static SKPath Piece(string letters)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(0, 0);
        // Clockwise: top to the right, right down, bottom back, left up.
        Edge(path, letters[1], vertical: false, above: true, reverse: false);
        Edge(path, letters[0], vertical: true, above: false, reverse: false);
        Edge(path, letters[3], vertical: false, above: false, reverse: true);
        Edge(path, letters[2], vertical: true, above: true, reverse: true);
        path.Close();
        return path.Detach();
    }

    public static SKPath Piece(int cell) => Piece(JigsawPictureInfo.LettersOf(cell));

    /// <summary>The cuts to the right of a piece and below it: with those of all pieces no line is drawn twice, and none on the border.</summary>
    public static SKPath Cuts(string letters)
    {
        using var path = new SKPathBuilder();
        if (letters[0] != 'E')
        {
            path.MoveTo(1, 0);
            Edge(path, letters[0], vertical: true, above: false, reverse: false);
        }

        if (letters[3] != 'E')
        {
            path.MoveTo(0, 1);
            Edge(path, letters[3], vertical: false, above: false, reverse: false);
        }

        return path.Detach();
    }

    /// <summary>Above: the line lies above or to the left of the piece, which then sees its other side.</summary>
    private static void Edge(SKPathBuilder path, char letter, bool vertical, bool above, bool reverse)
    {
        float offset = above ? 0 : 1;
        Vector2 Place(Vector2 p) => vertical ? new Vector2(offset + p.Y, p.X) : new Vector2(p.X, offset + p.Y);
        if (letter == 'E')
        {
            var end = Place(new Vector2(reverse ? 0 : 1, 0));
            path.LineTo(end.X, end.Y);
            return;
        }

        // The line's own form is what the piece on its left or above it sees.
        bool formM = above ? letter == 'F' : letter == 'M';
        var bend = (vertical, formM) switch
        {
            (true, true) => new Bend(0.02f, 0.06f, 1.00f),
            (true, false) => new Bend(-0.025f, -0.05f, 0.96f),
            (false, true) => new Bend(-0.02f, 0.05f, 0.98f),
            _ => new Bend(0.03f, -0.06f, 1.02f),
        };
        float side = formM ? 1 : -1;
        var points = new List<Vector2>(Half);
        for (int i = Half.Length - 2; i >= 0; i--) points.Add(new Vector2(1 - Half[i].X, Half[i].Y));
        Vector2 Bent(Vector2 p)
        {
            float u = p.X <= 0.5f ? p.X * (1 + 2 * bend.D) : 1 - (1 - p.X) * (1 - 2 * bend.D);
            return Place(new Vector2(u + bend.A * p.Y, side * bend.S * p.Y));
        }

        if (reverse) points.Reverse();
        for (int i = 1; i + 2 < points.Count; i += 3)
        {
            Vector2 a = Bent(points[i]), b = Bent(points[i + 1]), c = Bent(points[i + 2]);
            path.CubicTo(a.X, a.Y, b.X, b.Y, c.X, c.Y);
        }
    }
}
