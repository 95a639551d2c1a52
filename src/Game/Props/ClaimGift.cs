namespace QuietPieces.Game.Props;

public enum ClaimGiftType
{
    FB = 1,
    LoadingPage = 2,
    MainPlay = 3,
    ProgressReward = 4,
    ProgressInterstitial = 5,
    PropInterstitial = 6,
    DailyTaskGift = 7,
    AppReturnRewardGift = 8,
    ProgressCoin = 9,
}

/// <summary>Offers hints as a gift. Off: no pop-up comes, and whoever waits for its end goes on at once.</summary>
public static class ClaimGift
{
    public static void PushClaimGiftPage(int bonusNumber, ClaimGiftType type, PageSourceType pageSourceType, PopupOccasion popupOccasion, bool isNowShow, Action? willPopCallback = null, Action? disappearCallback = null)
    {
        willPopCallback?.Invoke();
        disappearCallback?.Invoke();
    }

    public static void TryPushClaimGiftPage(int bonusNumber, ClaimGiftType type, PageSourceType pageSourceType, PopupOccasion popupOccasion, bool isNowShow, Action? willPopCallback = null, Action? disappearCallback = null, AsyncAbortController? abortController = null, PaintInfoBase? paintInfo = null, bool isForcePush = false) =>
        PushClaimGiftPage(bonusNumber, type, pageSourceType, popupOccasion, isNowShow, willPopCallback, disappearCallback);
}
