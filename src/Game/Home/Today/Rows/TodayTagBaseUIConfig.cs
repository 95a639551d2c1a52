namespace QuietPieces.Game.Home;

/// <summary>How the themes of a row stand: in a grid, or on a strip that moves sideways and has room for all of them.</summary>
internal readonly record struct TodayTagBaseUIConfig(Vector2 CellSize, Vector2 Spacing, int InRow, float Left)
{
    private const int OneRow = 4;

    /// <summary>Pictures are narrower than their cells; the first one stands at the page's margin.</summary>
    private const float Inside = 16;

    /// <summary>So many stand beside each other on the canvas.</summary>
    private static int OnCanvas => _Global.IsPad ? 7 : 5;

    /// <summary>
    /// A grid fills the canvas. In a wider window more themes than that share the whole width, and fewer stand at the left, as close as ever.
    /// A strip begins at the left.
    /// </summary>
    public static TodayTagBaseUIConfig Of(int style, int count)
    {
        var (size, spacing) = Cells(style);
        int inRow = count <= OnCanvas && style <= 2 ? OnCanvas : (count + Rows(style) - 1) / Rows(style);
        float atMargin = Tokens.PageMargin - Inside;
        if (style > 2) return new(size, spacing, Math.Max(1, inRow), atMargin);
        if (inRow > OnCanvas) return new(size, spacing with { X = (Columns.Width + 2 * Inside - inRow * size.X) / (inRow - 1) }, inRow, atMargin);
        return new(size, spacing, inRow, (_Global.CanvasWidth - inRow * size.X - (inRow - 1) * spacing.X) / 2);
    }

    /// <summary>How many a grid has room for, as close as on the canvas.</summary>
    public static int Fitting(int style)
    {
        var (size, spacing) = Cells(style);
        return (int)((Columns.Width + 2 * Inside + spacing.X) / (size.X + spacing.X)) * Rows(style);
    }

    public static int Height(int style) => _Global.IsPad ? 268 : style == OneRow ? 258 : 505;

    public Vector2 Place(int index) => new(Left + index % InRow * (CellSize.X + Spacing.X), -(index / InRow) * (CellSize.Y + Spacing.Y));

    public float Width => 2 * Left + InRow * (CellSize.X + Spacing.X) - Spacing.X;

    private static (Vector2 Size, Vector2 Spacing) Cells(int style) =>
        style > 2 ? (new(180, 224), new(54, 13)) : (new(184, 224), new(_Global.IsPad ? 25 : 28, 13));

    private static int Rows(int style) => _Global.IsPad || style == OneRow ? 1 : 2;
}
