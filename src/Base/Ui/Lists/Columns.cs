namespace QuietPieces.Base.Ui;

/// <summary>
/// How many pictures stand side by side in a list, and how much room they take. A window that is wider than the canvas has place for more
/// of them; a picture is as large in every window.
/// </summary>
public static class Columns
{
    /// <summary>Stays free at each side of the window: the story's window stands there.</summary>
    private const float Free = 200;
    private static Action? _changed;

    /// <summary>What everybody was told last. It holds as long as somebody listens: others may hear of a new window first, and show a list.</summary>
    private static int _told;
    private static bool _waits;

    static Columns() => Statics.OnReset(static () => (_changed, _waits) = (null, false));

    /// <summary>
    /// Comes in the late calls of a frame, when everybody knows the new window already. Until then the old number holds everywhere, so that
    /// rows and what they show always belong together.
    /// </summary>
    public static event Action? Changed
    {
        add
        {
            if (_changed is null) _told = Fitting;
            _changed += value;
            // The screen forgets its listeners with each run.
            Screen.WindowChanged -= OnWindowChanged;
            Screen.WindowChanged += OnWindowChanged;
        }
        remove => _changed -= value;
    }

    /// <summary>What the canvas itself has room for.</summary>
    public static int Least => _Global.IsPad ? 3 : 2;

    /// <summary>Width of one picture.</summary>
    public static float Cell => (Screen.Width - 2 * Tokens.PageMargin - (Least - 1) * Tokens.ThumbnailGap) / Least;

    public static int Count => _changed is null ? Fitting : _told;

    /// <summary>From the left edge of the first picture to the right edge of the last one.</summary>
    public static float Width => Count * (Cell + Tokens.ThumbnailGap) - Tokens.ThumbnailGap;

    /// <summary>With the margins of a page. As wide as the canvas while there are no more than <see cref="Least"/>.</summary>
    public static float PageWidth => PageWidthOf(Count);

    public static float PageWidthOf(int columns) => Screen.Width + (columns - Least) * (Cell + Tokens.ThumbnailGap);

    private static int Fitting => Math.Max(Least, (int)((Screen.Window.Width - 2 * Free + Tokens.ThumbnailGap) / (Cell + Tokens.ThumbnailGap)));

    private static void OnWindowChanged()
    {
        if (_waits || Fitting == _told) return;
        _waits = true;
        Later.LateThisFrame(Tell);
    }

    private static void Tell()
    {
        (_told, _waits) = (Fitting, false);
        foreach (var hear in Delegate.EnumerateInvocationList(_changed))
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
