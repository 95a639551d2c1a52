namespace QuietPieces.Game.Spare;

/// <summary>What moves on a page of a finished picture besides the picture.</summary>
public sealed class PictureFinishAnimationController(SceneObject panel, PictureMeta picture, int outerTopMargin)
{
    private const float HintSeconds = 0.52f, HintRises = 80, HintLeaves = 240;

    /// <summary>A page that leaves room above itself darkens what shows there.</summary>
    public void PlayBackgroundFadeAnimation(Image? background, bool show)
    {
        if (outerTopMargin == 0) return;
        var image = background ?? panel.Get<Image>() ?? panel.Add<Image>();
        image.Bleeds = true;
        if (show) image.Color = Tokens.Soft.WithAlpha(0);
        image.FadeTo(show ? 1 : 0, show ? MgrUITween.SlideDurationShow : MgrUITween.SlideDurationHide).Ease(Ease.InCirc);
    }

    public void EnableInteract(RectTransform showAnimationPanel) => showAnimationPanel.GetOrAddComponent<CanvasGroup>().TakesTouches = true;

    /// <summary>Two lines over the bubbles. They have gone when the last wave comes. Its colours are half paper, so the words are always dark.</summary>
    public IEnumerator<Wait?> StartCompleteHint(float delay)
    {
        yield return Wait.Seconds(delay);
        if (!panel.Alive()) yield break;
        var hint = panel.Part<SceneObject>("CompleteHint");
        var (title, sub) = (hint.Part<RectTransform>("PositionBack/Title"), hint.Part<RectTransform>("PositionBack/SubTitle"));
        var (titleGroup, subGroup) = (title.GetOrAddComponent<CanvasGroup>(), sub.GetOrAddComponent<CanvasGroup>());
        float rest = title.AnchoredPosition.Y, subRest = sub.AnchoredPosition.Y;
        title.AnchoredPosition -= new Vector2(0, HintRises);
        (title.LocalScale, titleGroup.Alpha, subGroup.Alpha) = (new(0.1f), 0, 0);
        hint.Active = true;
        new Sequence()
            .Insert(0, title.MoveYTo(rest, HintSeconds).Ease(Ease.OutQuart))
            .Insert(0, title.ScaleTo(1.2f, HintSeconds).Ease(Ease.OutQuart))
            .Insert(0, titleGroup.FadeTo(1, HintSeconds).Ease(Ease.OutQuart))
            .Insert(HintSeconds, title.ScaleTo(1, HintSeconds).Ease(Ease.OutCubic))
            .Insert(HintSeconds, subGroup.FadeTo(1, 0.48f).Ease(Ease.OutCubic))
            .BindTo(hint);
        yield return Wait.Seconds(CompleteShaderScript.LastWaveStartTime - delay);
        if (!panel.Alive()) yield break;
        ShowInterstitialAdWhenAnimFinish();
        new Sequence()
            .Insert(0, title.MoveYTo(rest + HintLeaves, HintSeconds).Ease(Ease.OutCubic))
            .Insert(0, sub.MoveYTo(subRest + HintLeaves, HintSeconds).Ease(Ease.OutCubic))
            .Insert(0, titleGroup.FadeTo(0, HintSeconds).Ease(Ease.OutCubic))
            .Insert(0, subGroup.FadeTo(0, HintSeconds).Ease(Ease.OutCubic))
            .BindTo(hint).OnComplete(() => hint.Active = false);
    }

    private void ShowInterstitialAdWhenAnimFinish()
    {
        if (StoryModelControl.Instance.CheckIsStoryModelPicture(picture.GetID())) return;
        if (VantorAdUtil.Instance.CanShowInterstitial(InterstitialOpportunity.CompleteAnimator))
            VantorAdUtil.Instance.ShowInterstitial(InterstitialOpportunity.CompleteAnimator);
    }
}
