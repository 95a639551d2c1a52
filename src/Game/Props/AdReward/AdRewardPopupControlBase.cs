namespace QuietPieces.Game.Props;

/// <summary>A reward for a look at a card. The button follows the card: ready, on its way, used.</summary>
public abstract class AdRewardPopupControlBase<T> : PopupAdRewardControlBase where T : PopupAdRewardModelBase
{
    private readonly ShareVariable<AdStatus> _status = ShareEvent.BuildVariable<AdStatus>("PopupAdRewardControl.Status");
    private bool _isEnableButton = true;
    private bool _isAblePlayAds = true;

    protected T Model => Given<T>();

    protected PopupAdRewardViewBase View { get; private set; } = null!;

    public static RewardAdType TranslateRewardType(PopupAdRewardShowType showType) => showType switch
    {
        PopupAdRewardShowType.CoinProgress => RewardAdType.CoinRewardProgress,
        PopupAdRewardShowType.CoinComplete => RewardAdType.CoinRewardComplete,
        PopupAdRewardShowType.DailyPictureCountReward => RewardAdType.RequestDailyPictureCount,
        _ => RewardAdType.CoinRewardManual,
    };

    /// <summary>One of the buttons is the way out.</summary>
    public override bool OnBackPressed() => false;

    public override AnimationParams[] GetNormalAnimationParams(AnimationParams enter, AnimationParams exit) =>
        [AnimationParams.DefaultWaitAni(View.Seconds, View.Seconds), AnimationParams.DefaultWaitAni(View.Seconds, View.Seconds)];

    public override void OnCreated()
    {
        base.OnCreated();
        View = Part<PopupAdRewardViewBase>();
        View.SetTexts(Model);
        _status.Subscribe(OnAdStatusChange);
        _status.Value = GetStatus();
        OnAdStatusChange(_status.Value);
        VantorAdUtil.Instance.AddAdStateChangeListener(OnLoadAdsOver);
    }

    public override void OnWillAppear()
    {
        base.OnWillAppear();
        View.ShowPopAnimation(true);
        MgrInput.Get(View.BtnCancel).onClick = _ =>
        {
            if (_isEnableButton) End(false);
        };
        MgrInput.Get(View.BtnConfirm).onClick = _ => OnConfirmPress();
    }

    public override void OnWillDisappear()
    {
        View.ShowPopAnimation(false);
        base.OnWillDisappear();
    }

    public override void OnFinished()
    {
        VantorAdUtil.Instance.RemoveAdStateChangeListener(OnLoadAdsOver);
        MgrToast.HideToast<ToastUIDrawingTips02>();
        base.OnFinished();
    }

    protected virtual void OnAdStatusChange(AdStatus status) => View.SetStatus(status);

    private AdStatus GetStatus() => !_isEnableButton || !_isAblePlayAds ? AdStatus.Used
        : VantorAdUtil.Instance.CanShowRewardAndReady ? AdStatus.Ready : AdStatus.Loading;

    private void OnLoadAdsOver(bool available)
    {
        if (panel.Alive() && available && _status.Value == AdStatus.Loading) _status.Value = AdStatus.Ready;
    }

    private void OnConfirmPress()
    {
        if (!_isEnableButton) return;
        if (_status.Value == AdStatus.Ready)
        {
            OnRewardButtonClick(Model);
            _isAblePlayAds = !PimRewardedAdPlayer.PlayAds(TranslateRewardType(Model.ShowType), OnSetPlayAdsEnable, OnAdsShowOver);
            _status.Value = GetStatus();
        }
        else if (_status.Value == AdStatus.Loading)
        {
            MgrToast.ShowToast<ToastBottomError>(new BaseDataToast(200001));
            AdUserRewardRestrictHelper.RemoveRestrict("reward_button_click");
        }
    }

    private void OnSetPlayAdsEnable(bool enable)
    {
        _isAblePlayAds = enable;
        // A link may have closed the card meanwhile.
        if (panel.Alive()) _status.Value = GetStatus();
    }

    private void OnAdsShowOver(bool success)
    {
        if (!success) OnSetPlayAdsEnable(true);
        else if (panel.Alive()) End(true);
        else Model.Callback?.Invoke(true);
    }

    private void End(bool success)
    {
        _isEnableButton = false;
        _status.Value = AdStatus.Used;
        MgrUI.instance.Pop(GetType());
        Model.Callback?.Invoke(success);
    }
}
