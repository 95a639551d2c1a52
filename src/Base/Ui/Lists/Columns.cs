namespace QuietPieces.Base.Ui;

/// <summary>
/// How many pictures stand side by side in a list, and how much room they take. A window that is wider than the canvas has place for more
/// of them; a picture is as large in every window.
/// </summary>
public static class Columns
{
    /// <summary>Stays free at each side of the window: the story's window stands there.</summary>
    private const float Free = 200;
    private static int _count;

    static Columns() => Statics.OnReset(static () => (_count, Changed) = (0, null));

    /// <summary>
    /// Comes in the late calls of a frame, when everybody knows the new window already. Until then the old number holds everywhere, so that
    /// rows and what they show always belong together.
    /// </summary>
    public static event Action? Changed;

    /// <summary>What the canvas itself has room for.</summary>
    public static int Least => _Global.IsPad ? 3 : 2;

    /// <summary>Width of one picture.</summary>
    public static float Cell => (Screen.Width - 2 * Tokens.PageMargin - (Least - 1) * Tokens.ThumbnailGap) / Least;

    public static int Count
    {
        get
        {
            if (_count > 0) return _count;
            Screen.WindowChanged += OnWindowChanged;
            return _count = Fitting;
        }
    }

    /// <summary>From the left edge of the first picture to the right edge of the last one.</summary>
    public static float Width => Count * (Cell + Tokens.ThumbnailGap) - Tokens.ThumbnailGap;

    /// <summary>With the margins of a page. As wide as the canvas while there are no more than <see cref="Least"/>.</summary>
    public static float PageWidth => PageWidthOf(Count);

    public static float PageWidthOf(int columns) => Screen.Width + (columns - Least) * (Cell + Tokens.ThumbnailGap);

    private static int Fitting => Math.Max(Least, (int)((Screen.Window.Width - 2 * Free + Tokens.ThumbnailGap) / (Cell + Tokens.ThumbnailGap)));

    private static void OnWindowChanged()
    {
        if (Fitting != _count) Later.LateThisFrame(Tell);
    }

    private static void Tell()
    {
        _count = Fitting;
        foreach (var hear in Delegate.EnumerateInvocationList(Changed))
        {
            try
            {
                hear();
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
        }
    }
}
