namespace QuietPieces.Game.Ads;

/// <summary>The places where a rewarded advert may be offered, by the names that reports carry.</summary>
public sealed class RewardAdType
{
    private static readonly HashSet<string> Counted = [];
    public static readonly RewardAdType Default = new("", 0, 0);
    public static readonly RewardAdType Fixed = new("manual_tools", 1, 1);
    public static readonly RewardAdType Bomb = new("manual_bomb_tools", 1, 1);
    public static readonly RewardAdType Float = new("float_tools", 1, 1);
    public static readonly RewardAdType FloatBomb = new("float_bomb_tools", 0, 0);
    public static readonly RewardAdType RemoveWatermark = new("RemoveWatermark", 0, 0);
    public static readonly RewardAdType TaskDouble = new("TaskDouble", 0, 0);
    public static readonly RewardAdType Survey = new("Survey", 0, 0);
    public static readonly RewardAdType RewardPic = new("RewardPic", 0, 0);
    public static readonly RewardAdType EnterRewardWnd = new("enter_reward_window", 0, 0);
    public static readonly RewardAdType BackRewardWnd = new("back_reward_window", 0, 0);
    public static readonly RewardAdType AppReturnReward = new("app_to_background", 0, 0);
    public static readonly RewardAdType ExitReward = new("exit_popup_reward", 0, 1);
    public static readonly RewardAdType JigsawFixed = new("jigsaw_manual_tools", 1, 1);
    public static readonly RewardAdType JigsawFloat = new("jigsaw_float_hints", 1, 1);
    public static readonly RewardAdType JigsawPreview = new("jigsaw_preview", 1, 1);
    public static readonly RewardAdType Progress = new("progress_gift", 1, 1);
    public static readonly RewardAdType BonusImage = new("bonus_pic", 1, 1);
    public static readonly RewardAdType CompleteBonus = new("complete_bonus", 1, 1);
    public static readonly RewardAdType CoinFloat = new("get_float_coins", 1, 1);
    public static readonly RewardAdType CoinRewardManual = new("get_manual_coins", 1, 1);
    public static readonly RewardAdType CoinRewardProgress = new("get_progress_gift", 1, 1);
    public static readonly RewardAdType CoinRewardComplete = new("get_pic_end_reward", 1, 1);
    public static readonly RewardAdType RequestDailyPictureCount = new("pic_complete", 1, 1);
    public static readonly RewardAdType FdOnFirstTryReward = new("finddiff_onfirsttry_open", 1, 1);
    public static readonly RewardAdType FdOnFirstTryTimeOut = new("finddiff_onfirsttry_endalert_reward", 1, 1);
    public static readonly RewardAdType FdOnFirstTryTimeOutDoubleReward = new("finddiff_onfirsttry_endalert_double_reward", 1, 1);

    private RewardAdType(string name, int userGroupFlag, int noRewardToastFlag)
    {
        (Name, UserGroupFlag, NoRewardToastFlag) = (QelEnumeration.ToUnderlineNaming(name), userGroupFlag, noRewardToastFlag);
        if (userGroupFlag == 1) Counted.Add(Name);
    }

    public string Name { get; }

    /// <summary>1: watching one counts for the player's group.</summary>
    public int UserGroupFlag { get; }

    public int NoRewardToastFlag { get; }

    /// <summary>By the name that an advert was shown under.</summary>
    public static bool CountsForGroup(string name) => Counted.Contains(name);
}
