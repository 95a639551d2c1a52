namespace QuietPieces.Game.Spare;

/// <summary>Opened again from a list: the end of the wave, at once.</summary>
public sealed class PictureFinishedView : PicturePopupView
{
    public override PageSourceType GetPageName() => PageSourceType.CompletePopup;

    public override PicturePopupType GetPopupType() => PicturePopupType.Finished;

    public override TransitionStyle GetTransitionStyle() => new(true, true, false);

    public override AnimationParams[] GetTransitionAnimationParams(AnimationParams enter, AnimationParams exit) =>
        [AnimationParams.DefaultTransitionAni(), AnimationParams.DefaultTransitionAni()];

    protected override string GetPrefabPath() => CompactPath;

    protected override void SetupSubviews()
    {
        base.SetupSubviews();
        var close = ShowAnimationPanel.Owner.Find("TopCloseButton")!;
        close.Active = true;
        MgrInput.Get(close).onClick = _ => Close();
        // Share has its place among the round buttons.
        _multifunctionButton.Owner.Active = !PageStyle.ShareIconSmall;
        _multifunctionButton.SetUiType(MultifunctionButton.UiType.Share);
    }

    protected override void StartShowAnimation()
    {
        PictureFinishAnimationController.EnableInteract(ShowAnimationPanel);
        CompleteShader.Play(onlyEnd: true, PageStyle.RoundCorner);
    }

    protected override void MultifunctionButtonClick(MultifunctionButton.UiType type) =>
        PictureFinishViewHelper.OnClickShare(_paintInfo, PopupType, _finishedAction?.LogClickShareExtendDic(), GetTexture2D);

    protected override void Close()
    {
        QelLog.LogTrace("PictureFinishedView Close");
        AudioManager.Instance.PlayWithKey(AudioManager.zun_button_click_audio);
        MgrUI.instance.Pop(this, null);
        base.Close();
    }
}
