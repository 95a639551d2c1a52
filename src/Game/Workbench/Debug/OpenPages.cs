namespace QuietPieces.Game.Workbench;

/// <summary>The pages and dialogs that are open, whoever opened them.</summary>
internal static class OpenPages
{
    /// <summary>What hasn't come by then doesn't come.</summary>
    private const float Patience = 2;

    /// <summary>Some give way to the next one. A link's cover does.</summary>
    private const float Between = 0.4f;

    public static int Count => MgrUI.instance.SlideCount + MgrUI.instance.PopCount;

    /// <summary>Ends when what is being opened now has gone again, or never came.</summary>
    public static IEnumerator<Wait?> UntilClosed(int before)
    {
        for (double end = Clock.Real + Patience; Count <= before && Clock.Real < end;) yield return null;
        for (double end = Clock.Real + Between; Clock.Real < end;)
        {
            if (Count > before) end = Clock.Real + Between;
            yield return null;
        }
    }

    /// <summary>Puts right what was changed for a page that is being opened.</summary>
    public static void ThenUndo(Action undo)
    {
        IEnumerator<Wait?> Steps()
        {
            yield return Routines.Start(UntilClosed(Count));
            undo();
        }

        Routines.Start(Steps());
    }
}
