namespace QuietPieces.Game.Play;

/// <summary>A tool that changes the tray's row. A busy tray answers as soon as it rests.</summary>
public abstract class TrayTool : AdapterSafeTop
{
    protected JigsawPenHolder? Tray { get; set; }

    protected bool IsWaiting { get; private set; }

    /// <summary>Whether a click means something while the tray does that.</summary>
    protected virtual bool WaitsFor(JigsawPenHolder.State busy) => true;

    protected virtual void Answer() => base.BtnOnClick();

    protected sealed override void BtnOnClick()
    {
        if (Tray?.CurrentState is { } busy and not JigsawPenHolder.State.Idle) IsWaiting = WaitsFor(busy);
        else Answer();
    }

    protected override void OnFrame()
    {
        if (!IsWaiting || Tray?.CurrentState != JigsawPenHolder.State.Idle) return;
        IsWaiting = false;
        Answer();
    }
}
