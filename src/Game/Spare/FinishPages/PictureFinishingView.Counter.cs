using System.Globalization;

namespace QuietPieces.Game.Spare;

// Where the replay of a painted picture counts, this page counts with it.
public sealed partial class PictureFinishingView
{
    private RectTransform _reviewCounter = null!;
    private PicturePopupAnimation _animator = null!;

    private bool CountsPieces => _pictureMeta.IsPaint && PicturePopupUtils.IsCompletePagePicBottomAnimation();

    public override void OnWillDisappear()
    {
        base.OnWillDisappear();
        Tween.Kill(_animator);
    }

    protected override void SetupSubviews()
    {
        base.SetupSubviews();
        if (!CountsPieces) return;
        _title.Owner.Active = true;
        _title.Owner.Part<SceneObject>("TitleText").Active = false;
        _reviewCounter.Owner.Active = true;
        ShowSubTitle(QelLanguage.GetTextWithId(104032, "pieces of color block completed"));
    }

    protected override void ReviewAnimationFinished()
    {
        PictureFinishViewBuilder.RaiseComponentOnShow(_pictureMeta);
        if (PicturePopupUtils.IsCompletePagePicBottomAnimation()) _animator.Play(_reviewCounter);
        else ShowSubTitle(SubTitleStr);
    }

    protected override void OnFrame()
    {
        if (!PlayHistoryBackPanel.IsShowReviewCounter) return;
        var (all, shown) = (PictureFinishViewBuilder.GetImagePieceReviewCount().X, PictureFinishViewBuilder.GetImagePieceReviewCount().Y);
        _reviewCounter.Owner.Part<Label>().Text = shown.ToString("0", CultureInfo.InvariantCulture);
        _reviewCounter.LocalScale = new(all > 0 ? 1 + 0.5f * shown / all : 1);
    }

    private void BindCounter()
    {
        _reviewCounter = _title.Owner.Part<RectTransform>("ReviewCounter");
        _animator = Part<PicturePopupAnimation>();
        if (!PicturePopupUtils.IsCompletePagePicGridDisplay()) return;
        _animator.OnPlayNumberEffect = () =>
        {
            if (DeviceUtils.CheckDeviceSwitch("pieces_number_effect", true)) _title.Owner.Part<Particles>("NumberShape_1").Play();
        };
        _animator.OnPlayPictureLightAnimation = PlayHistoryBackPanel.PlayLightAnimationIfNeeded;
        _animator.OnPlayAtmosphereLight = () =>
            PictureFinishViewHelper.PlayFlashLightAnimation(AtmosphereOfLightType.ReviewAnimation, ShowAnimationPanel, null);
        _animator.OnPlayPictureNumberAnimation = () => PlayHistoryBackPanel.ShowReviewCounter(true);
        _animator.OnPlayAnimationEnd = () => ShowSubTitle(SubTitleStr);
    }
}
