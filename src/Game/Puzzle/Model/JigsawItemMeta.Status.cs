namespace QuietPieces.Game.Puzzle;

// Where a piece is, and who hears of it. The events are shared by all pieces.
public sealed partial class JigsawItemMeta
{
    /// <summary>Subscribers hear of it from the last to the first: the page before the puzzle's own tables have moved.</summary>
    public static readonly ShareEvent<JigsawItemMeta> EItemLocationChange = ShareEvent.BuildEvent<JigsawItemMeta>("JigsawItemMeta.Change");

    /// <summary>A piece is in its place for good. Raised after the location event, so the counts are right by now.</summary>
    public static readonly ShareEvent<JigsawItemMeta> EItemFinish = ShareEvent.BuildEvent<JigsawItemMeta>("JigsawItemMeta.Finish");

    /// <summary>How opaque finished pieces are.</summary>
    public static readonly ShareEvent<float> EChangeCompleteAlpha = ShareEvent.BuildEvent<float>("JigsawItemMeta.ChangeAlpha");

    public static readonly ShareEvent<JigsawItemMeta> EPointDown = ShareEvent.BuildEvent<JigsawItemMeta>("JigsawItemMeta.PointDown");

    static JigsawItemMeta() => Statics.OnReset(static () =>
    {
        EItemLocationChange.Clear();
        EItemFinish.Clear();
        EChangeCompleteAlpha.Clear();
        EPointDown.Clear();
    });

    public void SetLocationStatus(LocationState status)
    {
        if (status == LocationStatus) return;
        LocationStatus = status;
        EItemLocationChange.Raise(this);
        Pen?.OnPenStatusChanged();
        if (status != LocationState.PanelFinished) return;
        EItemFinish.Raise(this);
        Pen?.OnPenFinished();
    }

    /// <summary>Back to the tray, in a flight to one slot and from there to the right one.</summary>
    public void ChangeLocationStatusToScrollWithAni(Vector2 holderPos, float time, Vector2 endPos)
    {
        if (LocationStatus == LocationState.Scroll) return;
        LocationStatus = LocationState.Scroll;
        EItemLocationChange.Raise(this);
        Pen?.OnPenStatusChanged();
        Pen?.OnMoveToScrollLast(holderPos, time, endPos);
    }

    /// <summary>Restores a place, without moving anybody else.</summary>
    internal void Restore(LocationState status, Vector2 panelPos = default)
    {
        (_panelPos, _leftAt) = (panelPos, null);
        SetLocationStatus(status);
    }
}
