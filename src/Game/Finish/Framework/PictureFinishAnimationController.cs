namespace QuietPieces.Game.Finish;

/// <summary>What moves on a page of a finished picture besides the picture.</summary>
public sealed class PictureFinishAnimationController(SceneObject panel, int outerTopMargin)
{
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
}
