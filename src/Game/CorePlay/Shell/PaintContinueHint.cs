namespace QuietPieces.Game.CorePlay;

/// <summary>Welcomes a player who comes back to an open puzzle, and hands the back key to whatever covers the page.</summary>
public sealed class PaintContinueHint(PaintInfoBase paintInfo, SceneObject rootContainer) : IPaintLifeCallback
{
    private AsyncAbortController? _claimGiftAbortController;

    public static bool Switch => true;

    public FullScreenContinueButton? ContinueButton { get; set; }

    public FullScreenAnimContinueButton? AnimContinueButton { get; set; }

    public SceneObject Container { get; } = rootContainer;

    public void OnPageCreate(PaintInfoBase info) => _claimGiftAbortController = new("_claimGiftAbortController");

    public void OnPageStart(PaintInfoBase info) => QelLifecycleManager.Instance.AddApplicationToForegroundOnMainThreadAction(ShowFullScreenContinueButton);

    public void OnPageStop(PaintInfoBase info)
    {
        QelLifecycleManager.Instance.RemoveApplicationToForegroundOnMainThreadAction(ShowFullScreenContinueButton);
        _claimGiftAbortController?.Abort();
    }

    public void OnPageDestroy(PaintInfoBase info)
    {
        if (AnimContinueButton.Alive()) AnimContinueButton.Owner.Destroy();
        if (ContinueButton.Alive()) ContinueButton.Owner.Destroy();
    }

    public bool HandleBackPress()
    {
        if (ContinueButton.Alive()) return ContinueButton.ConsumeEscapeKeyDown();
        return AnimContinueButton.Alive() && AnimContinueButton.ConsumeEscapeKeyDown();
    }

    public void ShowFullScreenContinueButton(bool isInGameScene)
    {
        if (!QelXMaster.GameConfigBoolValue("app_return_reward_switch") || !Switch) return;
        long away = QelFTimeUtils.GetCurrentTimestamp() - QelPreferences.GetLong(QelFSessionMgr.PREF_KEY_APPLICATION_LAST_EXIT_TIME);
        if (away < QelXMaster.GameConfigIntValue("app_return_time_limit", 30) * 1000L || !isInGameScene || ContinueButton.Alive() || AnimContinueButton.Alive()) return;
        var page = QelNavigationSingle.singleton().GetCurrentPageName();
        if (page == PageSourceType.Feedback || page == PageSourceType.MainPlayPageReward) return;
        if (MgrUI.instance.PopCount > (JigsawRepository.IsRescueGameSlideOpen ? 1 : 0)) return;
        if (!VantorAdUtil.Instance.CanShowRewardAndReady || !Turns.Take()) return;
        ClaimGift.TryPushClaimGiftPage(
            new ClaimGiftOffer(0, ClaimGift.ClaimGiftType.AppReturnRewardGift) { PaintInfo = paintInfo }, PageSourceType.ClaimGift, PopupOccasion.Hot, true,
            _claimGiftAbortController);
    }
}
