namespace QuietPieces.Game.Finish;

/// <summary>A finished puzzle, with what it took.</summary>
public abstract class JigsawWellDonePage : BasePicturePage
{
    private bool _built;

    protected JigsawWellDonePageView View { get; private set; } = null!;

    public override PageSourceType GetPageName() => PageSourceType.Complete;

    public abstract PicturePopupType GetPopupType();

    /// <summary>What a fresh print brings with it, whatever page shows it.</summary>
    public override void OnDidAppear()
    {
        base.OnDidAppear();
        if (GetPopupType() != PicturePopupType.Finishing) return;
        QuestSystem.ShowDailyRequestProgressToast(Part<PrintLayout>().RoomForGift);
        QelCoroutineUtil.DispatchAfter(1, Turns.Ask);
    }

    public override void OnWillAppear()
    {
        base.OnWillAppear();
        // It also comes back from below another page.
        bool isNew = !_built;
        _built = true;
        if (isNew) Build();
        // Only now: the play page has just written down how long this game took, and the print knows only that of all games together.
        View.ShowTexts();
        if (!isNew) return;
        panel.Get<PrintLayout>()?.Arrange();
        if (GetPopupType() == PicturePopupType.Finishing) View.ShowUI(PlayHistoryBackPanel);
    }

    protected virtual void Build()
    {
        SetupBottomActionButtons(GetPopupType());
        PlayHistoryBackPanel.Init(PictureFinishedBuilder, PictureFinishViewBuilder, GetPopupType());
        View.InitUI(GetPopupType() == PicturePopupType.Finishing);
    }

    protected override bool initData()
    {
        View = panel.Get<JigsawWellDonePageView>()!;
        View.InitData(PictureFinishedBuilder, this);
        return base.initData();
    }

    protected override void GetPageStyle() { }

    protected void SetupBottomActionButtons(PicturePopupType popupType)
    {
        PictureFinishViewHelper.CreatPicturePopupButtons(_picturePopupButtonsView, _paintInfo, popupType, _finishedAction, panel.Transform, GetTexture2D);
        _picturePopupButtonsView.SeBtnStyle(true);
    }

    protected void Bind(SceneObject root, string buttons)
    {
        ShowAnimationPanel = root.Transform;
        PlayHistoryBackPanel = root.Find("FrameBg/PlayHistoryBackPanelTag1")!.Get<PlayHistoryBackPanel>()!;
        _picturePopupButtonsView = root.Find(buttons)!.Get<PicturePopupButtonsView>()!;
    }
}

/// <summary>Right after the last piece.</summary>
public sealed class JigsawWellDoneFinishPage : JigsawWellDonePage
{
    public override PicturePopupType GetPopupType() => PicturePopupType.Finishing;

    public override AnimationParams[] GetNormalAnimationParams(AnimationParams enter, AnimationParams exit) => [AnimationParams.DefaultWaitAni(0.8f, 0), AnimationParams.DefaultSlideAni()];

    /// <summary>As the button does.</summary>
    public override bool OnBackPressed()
    {
        View.ContinueClick();
        return false;
    }

    public override void OnFinished()
    {
        base.OnFinished();
        PictureFinishViewHelper.OnDidDisappear(_paintInfo);
    }

    protected override string GetPrefabPath() => JigsawWellDonePageView.FinishPath;

    protected override void BindRectTransform() => Bind(panel, "ButtonDiv/PicturePopupButtonsView");
}

/// <summary>Opened again from a list.</summary>
public sealed class JigsawWellDoneFinishedPage : JigsawWellDonePage
{
    private RectTransform _popupPanel = null!;

    public override UIType getUiType() => UIType.UITypePop;

    public override PageSourceType GetPageName() => PageSourceType.CompletePopup;

    public override PicturePopupType GetPopupType() => PicturePopupType.Finished;

    public override RectTransform GetPopupPanel() => _popupPanel;

    public override AnimationParams[] GetNormalAnimationParams(AnimationParams enter, AnimationParams exit) => [AnimationParams.DefaultPopAni(), AnimationParams.DefaultPopAni()];

    public override bool OnBackPressed()
    {
        if (!PlayHistoryBackPanel.ClosePreview()) View.Close(false);
        return false;
    }

    protected override string GetPrefabPath() => JigsawWellDonePageView.FinishedPath;

    protected override void Build()
    {
        base.Build();
        MgrInput.Get(panel).onClick = _ => View.Close(false);
        // What is clicked on the card isn't meant for the page behind it.
        MgrInput.Get(_popupPanel.Owner);
    }

    protected override void BindRectTransform()
    {
        _popupPanel = panel.Find("PopupPanel")!.Transform;
        Bind(_popupPanel.Owner.Find("ShowAnimationPanel")!, "PicturePopupButtonsView");
    }
}
