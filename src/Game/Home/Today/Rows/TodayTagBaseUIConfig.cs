namespace QuietPieces.Game.Home;

/// <summary>How the themes of a row stand: in a grid, or on a strip that moves sideways and has room for all of them.</summary>
internal readonly record struct TodayTagBaseUIConfig(Vector2 CellSize, Vector2 Spacing, int Columns, float Left)
{
    private const int OneRow = 4;

    /// <summary>Pictures are narrower than their cells; the first one stands at the page's margin.</summary>
    private const float Inside = 16;

    /// <summary>A grid stands in the middle, a strip begins at the left.</summary>
    public static TodayTagBaseUIConfig Of(int style, int count)
    {
        bool strip = style > 2;
        var (size, spacing) = strip ? (new Vector2(180, 224), new Vector2(54, 13)) : (new Vector2(184, 224), new Vector2(_Global.IsPad ? 25 : 28, 13));
        int columns = _Global.IsPad || style == OneRow ? count : (count + 1) / 2;
        return new(size, spacing, columns, strip ? Tokens.PageMargin - Inside : (_Global.CanvasWidth - columns * size.X - (columns - 1) * spacing.X) / 2);
    }

    public static int Height(int style) => _Global.IsPad ? 268 : style == OneRow ? 258 : 505;

    public Vector2 Place(int index) => new(Left + index % Columns * (CellSize.X + Spacing.X), -(index / Columns) * (CellSize.Y + Spacing.Y));

    public float Width => 2 * Left + Columns * (CellSize.X + Spacing.X) - Spacing.X;
}
