namespace QuietPieces.Game.Props;

/// <summary>The question before a puzzle is left. Nobody is asked yet.</summary>
public sealed class ExitAlertMgr : Singleton<ExitAlertMgr>
{
    public enum ExitType
    {
        No,
        Old,
        NoAds,
        WithAds,
        HaveRestart,
    }

    public enum ExitButtonType
    {
        Default,
        Exit,
        Cancel,
        ShowAds,
        Back,
        Restart,
    }

    public void Init() { }

    public ExitType GetExitType(int pictureType, float percentage, int paintCount, int totalCount) => ExitType.No;

    public int GetRewardItemCount() => QelXMaster.GameConfigIntValue("drawpage_exit_popup_reward_number", 2);

    public void ShowExitAlert(ExitType exitType, PictureMeta picture, Dictionary<string, object?> eventExtra, Action? restart, Action? cancel, Action? exit, Action? background, float percentage, Action? getReward) { }
}
