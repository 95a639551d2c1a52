namespace QuietPieces.Game.Finish;

/// <summary>The other family of finish pages: a wave in the picture's colours, and the print on top of it.</summary>
public abstract partial class PicturePopupView : BasePicturePage
{
    protected RectTransform _title = null!, _subTitleText = null!;
    protected MultifunctionButton _multifunctionButton = null!;
    private RectTransform _card = null!;
    private bool _isShown, _locksAssets;

    public abstract PicturePopupType GetPopupType();

    public override TransitionStyle GetTransitionStyle() => new(false, true, false);

    /// <summary>It also comes back from below another page, and is ready then.</summary>
    public override void OnWillAppear()
    {
        base.OnWillAppear();
        LockAssets(true);
        if (_isShown) return;
        _isShown = true;
        PlayHistoryBackPanel.Init(PictureFinishedBuilder, PictureFinishViewBuilder, GetPopupType());
        StartShowAnimation();
        SetPaletteFromPicture();
    }

    public override void OnDidDisappear()
    {
        base.OnDidDisappear();
        LockAssets(false);
    }

    protected override string GetPrefabPath() => FreshPath;

    protected override void BindRectTransform()
    {
        ShowAnimationPanel = Part<RectTransform>("ShowAnimationPanel");
        CompleteShader = Part<CompleteShaderScript>("BackAnimationPanel");
        var content = ShowAnimationPanel.Owner;
        _card = content.Part<RectTransform>("PlayHistoryBackPanel");
        PlayHistoryBackPanel = _card.Owner.Part<PlayHistoryBackPanel>("PlayHistoryBackPanelTag1");
        PlayHistoryBackPanel.ReviewHistoryCallback = OnReviewStateChanged;
        (_title, _subTitleText) = (content.Part<RectTransform>("Title"), content.Part<RectTransform>("SubTitleText"));
        _picturePopupButtonsView = content.Part<PicturePopupButtonsView>("PicturePopupButtonsView");
        _multifunctionButton = content.Part<MultifunctionButton>("MultifunctionButton");
        _multifunctionButton.InitUi(PageStyle);
        _multifunctionButton.OnClick = type =>
        {
            AudioManager.Instance.PlayWithKey(AudioManager.zun_button_click_audio);
            MultifunctionButtonClick(type);
        };
    }

    protected override void GetPageStyle() => _pageElementMeta ??= FinishPageStyleData.GetDefaultStyle(isWallpaper: false);

    protected override void SetupSubviews()
    {
        var (buttons, multi) = (_picturePopupButtonsView.Transform, _multifunctionButton.Transform);
        _pageElementMeta!.SetValue((int)GetPopupType(), _card, _title, _subTitleText, buttons, multi, ShowAnimationPanel);
        CompleteShader!.TopMargin = PageStyle.OuterTopMargin;
        _title.Owner.Part<Label>().Text = QelLanguage.GetTextWithId(104005, "Congratulations!");
        _title.Owner.Active = !PageStyle.TitleHide;
        _subTitleText.Owner.Part<Label>().Text = QelLanguage.GetTextWithId(104006, "Your creative potential seems limitless!");
        PictureFinishViewHelper.CreatPicturePopupButtons(
            _picturePopupButtonsView, _paintInfo, GetPopupType(), _finishedAction, ShowAnimationPanel, GetTexture2D);
    }

    protected virtual void MultifunctionButtonClick(MultifunctionButton.UiType type) { }

    protected override void OnReviewStateChanged(IReviewHandlerAnimState state)
    {
        if (state == IReviewHandlerAnimState.Finished && Enabled && Owner.ActiveInScene) ReviewAnimationFinished();
    }

    private void LockAssets(bool locks)
    {
        if (_locksAssets != locks) MgrUnloadAssets.SetLock(locks);
        _locksAssets = locks;
    }
}
