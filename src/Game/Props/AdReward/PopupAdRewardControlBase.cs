namespace QuietPieces.Game.Props;

/// <summary>Knows the page of each reward, and what is reported about it.</summary>
public abstract class PopupAdRewardControlBase : BaseUI
{
    public enum AdStatus
    {
        /// <summary>A card can be shown.</summary>
        Ready,

        /// <summary>None has come yet.</summary>
        Loading,

        /// <summary>The offer is spent, or its card is up.</summary>
        Used,
    }

    public override UIType getUiType() => UIType.UITypePop;

    public override RectTransform GetPopupPanel() => Part<RectTransform>("PopupPanel");

    public static void Show(PopupAdRewardModelBase model) => MgrUI.instance.Push(GetControlType(model.ShowType), null, model);

    public static void ShowActionRewardPop(
        PopupAdRewardShowType showType, int actionSuccess, int actionFailed, Action<bool>? callback, params object[] extraInfos)
    {
        var model = new PopupAdRewardActionRewardModel(showType, actionSuccess, actionFailed, callback, extraInfos.Length == 0 ? null : extraInfos);
        OnRewardShow(model);
        Show(model);
    }

    public static Type GetControlType(PopupAdRewardShowType showType) => showType switch
    {
        PopupAdRewardShowType.CoinBasic or PopupAdRewardShowType.CoinNotEnough => typeof(AdRewardPopupCoinBasicControl),
        PopupAdRewardShowType.CoinProgress => typeof(AdRewardPopupCoinProgressControl),
        PopupAdRewardShowType.CoinComplete => typeof(AdRewardPopupCoinCompleteControl),
        PopupAdRewardShowType.DailyPictureCountReward => typeof(DailyPictureTaskPopupControl),
        _ => throw new ArgumentOutOfRangeException(nameof(showType)),
    };

    public static void OnRewardShow(PopupAdRewardModelBase model) => Tell(model, "show", "complete_pic_popup_show");

    public static void OnRewardButtonClick(PopupAdRewardModelBase model) =>
        Tell(model, model.ShowType == PopupAdRewardShowType.CoinProgress ? "reward_click" : "click", "complete_pic_reward_click");

    public static void LogEventSuffix(PopupAdRewardModelBase model, string suffix)
    {
        string? prefix = model.ShowType switch
        {
            PopupAdRewardShowType.CoinBasic or PopupAdRewardShowType.CoinNotEnough => "manual_coins_",
            PopupAdRewardShowType.CoinProgress => "progress_gift_",
            PopupAdRewardShowType.CoinComplete => "pic_end_gift_",
            _ => null,
        };
        if (prefix is not null) LogEventAction(model, prefix + suffix);
    }

    public static void LogEventAction(PopupAdRewardModelBase model, string action)
    {
        const int channels = QelAppLogUtil.PLATFORM_ES | QelAppLogUtil.PLATFORM_FLURRY;
        switch (model)
        {
            case { ShowType: PopupAdRewardShowType.CoinBasic }:
                QelAppLogUtil.LogAppAction(action, channels, "coins_source", "manual_coins");
                break;
            case { ShowType: PopupAdRewardShowType.CoinNotEnough }:
                QelAppLogUtil.LogAppAction(action, channels, "coins_source", "not_enough_coins");
                break;
            case { ShowType: PopupAdRewardShowType.CoinComplete }:
                QelAppLogUtil.LogAppAction(action, channels);
                break;
            case { ShowType: PopupAdRewardShowType.CoinProgress, ExtraInfos: [float progress] }:
                QelAppLogUtil.LogAppAction(action, channels, new Dictionary<string, object?> { ["gift_source"] = (int)(progress * 100 + 0.5f) });
                break;
            case DailyPictureTaskPopupModel task:
                QelAppLogUtil.LogAppAction(action, channels, new Dictionary<string, object?> { ["quest_id"] = task.CurrentDailyQuest.Id });
                break;
        }
    }

    private static void Tell(PopupAdRewardModelBase model, string suffix, string quest)
    {
        if (model.ShowType != PopupAdRewardShowType.DailyPictureCountReward)
        {
            LogEventSuffix(model, suffix);
            return;
        }

        LogEventAction(model, quest);
        QelAppLogUtil.ABLogAppAction(quest, 1);
    }
}
