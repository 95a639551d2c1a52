namespace QuietPieces.Game.Play;

/// <summary>A tool that changes the tray's row. A busy tray answers as soon as it rests.</summary>
public abstract class TrayTool : AdapterSafeTop
{
    protected JigsawPenHolder? Tray { get; set; }

    /// <summary>What the tray does for it. A click that comes meanwhile is the second half of a double click, and means nothing.</summary>
    protected abstract JigsawPenHolder.State Work { get; }

    protected virtual void Answer() => base.BtnOnClick();

    protected sealed override void BtnOnClick()
    {
        if (Tray is { } tray && tray.CurrentState != Work) tray.WhenItRests(Answer);
    }
}
