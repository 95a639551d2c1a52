namespace QuietPieces.Game.Pictures;

/// <summary>What the puzzle shares with other pages: settings, and the pieces that the player has earned.</summary>
public static class JigsawRepository
{
    private const string FinishedPieces = "Jigsaw_Finished_Puzzle_Pieces";

    /// <summary>Whether the play page has its hint button.</summary>
    public static bool ZunManualToolSwitch => QelXMaster.GameConfigBoolValue("jigsaw_reward_switch");

    public static int GetUserFinishPieces() => QelPreferences.GetInt(FinishedPieces);

    public static void AddUserFinishPieces(int pieces) => QelPreferences.SetInt(FinishedPieces, GetUserFinishPieces() + pieces);

    public static bool GetIsOpenEveryPartGivePiece() => QelXMaster.GameConfigBoolValue("story_jigsaw_part_collect_switch", true);
}
