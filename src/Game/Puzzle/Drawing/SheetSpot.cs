namespace QuietPieces.Game.Puzzle;

/// <summary>A small picture of the sheet: of a whole quad it keeps the pixels that aren't empty. Rows count from the top.</summary>
internal sealed class SheetSpot
{
    /// <summary>Empty pixels around it: also where a screen shows four pixels as one, nothing of its neighbours shines in.</summary>
    private const int Margin = 3, Gap = 3;

    /// <summary>The quad's size in pixels, and where it begins within the first.</summary>
    public required Vector2 Quad { get; init; }

    public required Vector2 Inset { get; init; }

    /// <summary>The pixels that are kept, counted from the first of the quad.</summary>
    public required int Left { get; init; }

    public required int Top { get; init; }

    public required int Width { get; init; }

    public required int Height { get; init; }

    /// <summary>Its place in the sheet.</summary>
    public int X { get; private set; }

    public int Y { get; private set; }

    /// <param name="outline">What isn't empty, in shares of the quad.</param>
    /// <param name="quad">In pixels.</param>
    /// <param name="inset">Where the quad begins.</param>
    /// <param name="reach">How many pixels more a blur fills.</param>
    public static SheetSpot Around(Rect outline, Vector2 quad, Vector2 inset, int reach)
    {
        // Nothing is ever drawn beyond the quad.
        var more = new Vector2(reach + Margin);
        Vector2 min = Vector2.Max(inset + outline.Min * quad - more, default), max = Vector2.Min(inset + outline.Max * quad + more, inset + quad);
        int left = (int)MathF.Floor(min.X), top = (int)MathF.Floor(min.Y);
        return new SheetSpot
        {
            Quad = quad,
            Inset = inset,
            Left = left,
            Top = top,
            Width = (int)MathF.Ceiling(max.X) - left,
            Height = (int)MathF.Ceiling(max.Y) - top,
        };
    }

    /// <summary>In rows, the highest first, on the smallest sheet of several widths.</summary>
    public static (int Width, int Height) Place(SheetSpot[] spots)
    {
        Array.Sort(spots, static (a, b) => a.Height != b.Height ? b.Height - a.Height : b.Width - a.Width);
        double side = Math.Sqrt(spots.Sum(static s => (double)(s.Width + Gap) * (s.Height + Gap)));
        int widest = spots.Max(static s => s.Width) + Gap, best = 0;
        long least = long.MaxValue;
        for (int i = 0; i < 32; i++)
        {
            int width = Math.Max(widest, (int)(side * (0.85 + i * 0.01)));
            long area = (long)width * Fill(spots, width);
            if (area < least) (least, best) = (area, width);
        }

        return (best, Fill(spots, best));
    }

    public SheetPart In(Vector2 sheet)
    {
        Vector2 first = new Vector2(Left, Top) - Inset, min = Vector2.Max(first, default), max = Vector2.Min(first + new Vector2(Width, Height), Quad), size = max - min;
        var at = new Vector2(X, Y) + min - first;
        return new(
            new Rect(at.X / sheet.X, 1 - (at.Y + size.Y) / sheet.Y, size.X / sheet.X, size.Y / sheet.Y),
            new Rect(min.X / Quad.X, 1 - max.Y / Quad.Y, size.X / Quad.X, size.Y / Quad.Y));
    }

    /// <summary>Gives the height.</summary>
    private static int Fill(SheetSpot[] spots, int width)
    {
        int x = 0, y = 0, row = 0;
        foreach (var spot in spots)
        {
            if (x + spot.Width + Gap > width) (x, y, row) = (0, y + row, 0);
            (spot.X, spot.Y) = (x + Gap / 2, y + Gap / 2);
            x += spot.Width + Gap;
            row = Math.Max(row, spot.Height + Gap);
        }

        return y + row;
    }
}
