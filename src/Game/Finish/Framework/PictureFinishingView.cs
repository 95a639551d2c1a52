namespace QuietPieces.Game.Finish;

/// <summary>Right after the last piece: first the wave, then the print.</summary>
public sealed class PictureFinishingView : PicturePopupView
{
    private const float TitleBelow = 80, SubTitleBelow = 90, ButtonsBelow = 96;
    private readonly DailyTaskToastHandle _handle = new();
    private bool _closeLock;

    public override PageSourceType GetPageName() => PageSourceType.Complete;

    public override PicturePopupType GetPopupType() => PicturePopupType.Finishing;

    public override AnimationParams[] GetNormalAnimationParams(AnimationParams enter, AnimationParams exit) =>
        [AnimationParams.DefaultWaitAni(1, 1), exit];

    protected override void SetupStartPosition()
    {
        var content = ShowAnimationPanel.GetOrAddComponent<CanvasGroup>();
        (content.Alpha, content.TakesTouches) = (0, false);
        _multifunctionButton.SetUiType(MultifunctionButton.UiType.Continue);
    }

    protected override void StartShowAnimation() => PlayWaveBefore(Reveal);

    protected override void MultifunctionButtonClick(MultifunctionButton.UiType type)
    {
        if (_handle.IsBlocking)
        {
            _multifunctionButton.InitUi(PageStyle);
            return;
        }

        if (JigsawRepository.ShowAdInFinishPage) PictureFinishViewHelper.ShowCompleteAd(_paintInfo, Leave);
        else Leave();
    }

    /// <summary>The puzzle below goes first, and then this page uncovers the list.</summary>
    protected override void Close()
    {
        if (_closeLock) return;
        _closeLock = true;
        MgrUI.instance.Pop<JigsawSlide>(() => MgrUI.instance.Pop(this, () =>
        {
            if (JigsawRepository.ShowAdInFinishPage) return;
            LoadingExit.PushLoadingExitIfNeeded(() => PictureFinishViewHelper.ShowCompleteAd(_paintInfo), false);
        }));
        base.Close();
    }

    private void Reveal()
    {
        var content = ShowAnimationPanel.GetOrAddComponent<CanvasGroup>();
        content.Alpha = 1;
        PictureFinishViewBuilder.OnPageShow(panel, _pictureMeta);
        PlayHistoryBackPanel.StartViewTransition();
        _handle.ShowToast(panel);
        Rise(_title, TitleBelow);
        Rise(_subTitleText, SubTitleBelow);
        Rise(_picturePopupButtonsView.Transform, ButtonsBelow);
        Rise(_multifunctionButton.Transform, 0).OnComplete(() => PictureFinishAnimationController.EnableInteract(ShowAnimationPanel));
    }

    private void Leave()
    {
        Close();
        PictureFinishViewHelper.OnClickContinue(_paintInfo, PicturePopupType.Finishing);
    }
}
