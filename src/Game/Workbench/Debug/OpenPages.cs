namespace QuietPieces.Game.Workbench;

/// <summary>The pages and dialogs that are open, however they came.</summary>
internal static class OpenPages
{
    /// <summary>What hasn't come by then doesn't come.</summary>
    private const float Patience = 2;

    /// <summary>Some give way to the next one. A link's cover does.</summary>
    private const float Between = 0.6f;

    public static int Count => MgrUI.instance.SlideCount + MgrUI.instance.PopCount;

    public static List<BaseUI> Now => [.. MgrUI.instance.GetSlideStacks(), .. MgrUI.instance.GetPopupStacks()];

    /// <summary>Something lies over them, or in the place of one.</summary>
    public static bool HasCome(List<BaseUI> before) =>
        (MgrUI.instance.GetTopSlide() is { } page && !before.Contains(page)) || (MgrUI.instance.GetTopPopup() is { } dialog && !before.Contains(dialog));

    /// <summary>Ends when what is being opened now has gone again, or never came.</summary>
    public static IEnumerator<Wait?> UntilClosed(List<BaseUI> before)
    {
        // Game time: one slow frame isn't the end of anything.
        for (double end = Clock.Time + Patience; !HasCome(before) && Clock.Time < end;) yield return null;
        for (double end = Clock.Time + Between; HasCome(before) || Clock.Time < end;)
        {
            if (HasCome(before)) end = Clock.Time + Between;
            yield return null;
        }
    }

    /// <summary>Puts right what was changed for a page that is being opened. What takes its time says so, until the list is back.</summary>
    public static void ThenUndo(Action undo, Func<bool>? isOnItsWay = null)
    {
        IEnumerator<Wait?> Steps()
        {
            var before = Now;
            while (isOnItsWay?.Invoke() == true && !DebugMenu.IsListed) yield return null;
            if (isOnItsWay?.Invoke() != true) yield return Routines.Start(UntilClosed(before));
            undo();
        }

        Routines.Start(Steps());
    }
}
