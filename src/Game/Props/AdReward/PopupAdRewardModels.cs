namespace QuietPieces.Game.Props;

public enum PopupAdRewardShowType
{
    CoinBasic,
    CoinNotEnough,
    CoinProgress,
    CoinComplete,
    DailyPictureCountReward,
}

/// <summary>A reward that is offered for a look at a card. The callback hears at the end whether it was earned.</summary>
public class PopupAdRewardModelBase(PopupAdRewardShowType showType, Action<bool>? callback, object[]? extraInfos)
{
    public PopupAdRewardShowType ShowType => showType;

    public Action<bool>? Callback => callback;

    /// <summary>For reports.</summary>
    public object[]? ExtraInfos => extraInfos;
}

/// <summary>One of coins, with the actions that belong to its two ends.</summary>
public sealed class PopupAdRewardActionRewardModel(
    PopupAdRewardShowType showType, int actionSuccess, int actionFailed, Action<bool>? callback, object[]? extraInfos)
    : PopupAdRewardModelBase(showType, callback, extraInfos)
{
    public int ActionSuccess => actionSuccess;

    public int ActionFailed => actionFailed;
}
