namespace QuietPieces.Game.Puzzle;

/// <summary>What a player or a hint can do on the play page. The numbers go into reports.</summary>
public enum ActionDefinition
{
    ActionPenSelect,
    ActionPenSelectByClick,
    ActionSingleDrag,
    ActionDoubleDrag,
    ActionSwipe,
    ActionDoubleClick,
    ActionZoom,
    ActionShrink,
    ActionPieceHit,
    ActionPieceMiss,
    ActionPieceNoPen,
    ActionToolsUse,
    ActionToolsGetFromFloat,
    ActionToolsGetFromFixed,
    ActionFloatToolsShow,
    ActionFloatCoinsShow,
    ActionFloatCoinsClick,
    ActionAdRewardDidShow,
    ActionSingleSwitch,
    ActionCompleteOnceSwitch,
}

/// <summary>One such action of the current part.</summary>
public sealed class ViewAction(ActionDefinition action)
{
    public ActionDefinition Action { get; } = action;

    public object[]? Extras { get; init; }
}
