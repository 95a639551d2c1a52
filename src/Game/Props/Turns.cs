namespace QuietPieces.Game.Props;

/// <summary>A pop-up that the player didn't ask for comes here first. Who may is decided above, in one place.</summary>
public static class Turns
{
    private const int Domain = 2700;

    static Turns() => Statics.OnReset(static () => (Began, Asked, Taking, Looking) = (null, null, null, null));

    /// <summary>A puzzle lies on the table; true for one of the story.</summary>
    public static event Action<bool>? Began;

    /// <summary>This may be a moment for a speaker who waits.</summary>
    public static event Action? Asked;

    /// <summary>Takes the turn of this puzzle, if it is free.</summary>
    public static Func<bool>? Taking { get; set; }

    /// <summary>Whether anything lies over the puzzle.</summary>
    public static Func<bool>? Looking { get; set; }

    /// <summary>Enough for an offer with a measure of its own.</summary>
    public static bool IsTableQuiet => Looking?.Invoke() == true;

    /// <summary>Nothing is shown or moves, and the player holds nothing: now something may come to the table by itself.</summary>
    public static bool IsTableFree => !Input.Held && IsTableQuiet && !MgrUI.instance.IsOpening && !MgrToast.IsShowing && !FloatPropBase.IsFloatPropShowing();

    public static void Begin(bool ofTheStory = false) => Began?.Invoke(ofTheStory);

    public static void Ask() => Asked?.Invoke();

    /// <summary>For an offer during a puzzle, which can't wait for a better moment.</summary>
    public static bool Take() => Taking?.Invoke() == true;

    /// <summary>A speaker that fails doesn't take the word from the others.</summary>
    public static bool Says(Func<bool> speaker)
    {
        try
        {
            return speaker();
        }
        catch (Exception e)
        {
            QelLog.LogFatal(Domain, "Somebody had nothing to say but an error", e, null, FatalLevel.Normal);
            return false;
        }
    }
}
