namespace QuietPieces.Game.Props;

/// <summary>How many pieces a hint places.</summary>
public static class FixedPropToolUse
{
    static FixedPropToolUse() => Statics.OnReset(static () => (UseNumber, IsLuckyTool) = (2, false));

    /// <summary>Of the hint that is about to run.</summary>
    public static int UseNumber { get; set; } = 2;

    public static bool IsLuckyTool { get; set; }

    public static int GetNormalGameFinishPieceCount() => QelXMaster.GameConfigIntValue("jigsaw_tool_use_number", 2);

    public static int GetLuckyToolFinishPieceCount() => QelXMaster.GameConfigIntValue("jigsaw_tool_use_luck_number", 6);

    public static int GetToolUseUI() => QelXMaster.GameConfigIntValue("jigsaw_tool_use_ui", 1);
}
