using System.Globalization;

namespace QuietPieces.Game.CorePlay;

/// <summary>Covers a page until the player wants to go on.</summary>
public abstract class ContinueButtonBase : Component
{
    private Action? _CallBack;

    public bool ConsumeEscapeKeyDown()
    {
        Press();
        return true;
    }

    protected void Begin(Action? callback)
    {
        _CallBack = callback;
        MgrInput.Get(Owner).onClick = _ => Press();
    }

    /// <summary>However the callback ends, the page is free again.</summary>
    protected virtual void Press()
    {
        MgrInput.Get(Owner).onClick = null;
        LoadingBeforeAd.PushLoadingBeforeAdIfNeeded(InterstitialOpportunity.AppReturn, () =>
        {
            try
            {
                _CallBack?.Invoke();
            }
            finally
            {
                Owner.Destroy();
            }
        });
    }

    protected override void OnDestroy() => MgrUnloadAssets.UnloadUnusedAssets();
}

/// <summary>With a label that breathes.</summary>
public sealed class FullScreenContinueButton : ContinueButtonBase
{
    private const string _buttonImage = "ResArt/Image/Other/imgBackDrawPage";
    private const float Half = 0.9f;
    [Setting] public RectTransform CenterText = null!, CenterImage = null!;

    public void ShowWithFinishedCallBack(Action? callback)
    {
        var label = CenterText.Owner.Get<Label>()!;
        (label.Text, label.FontSize) = (QelLanguage.GetTextWithId(108004, "Tap to Continue Coloring"), 60);
        Begin(callback);
        var group = CenterText.GetOrAddComponent<CanvasGroup>();
        new Sequence().Append(CenterText.ScaleTo(0.98f, Half).Ease(Ease.InOutQuad)).Append(CenterText.ScaleTo(1, Half).Ease(Ease.InOutQuad)).Loops(-1).BindTo(this);
        new Sequence().Append(group.FadeTo(0.4f, Half).Ease(Ease.InOutQuad)).Append(group.FadeTo(1, Half).Ease(Ease.InOutQuad)).Loops(-1).BindTo(this);
        if (Owner.Get<Canvas>() is { } canvas) canvas.Layer = "Top";
        if (Owner.Get<Image>() is { } ground) ground.Color = UIColorHelper.BlackAlpha70;
        CenterImage.AnchoredPosition = CenterImage.AnchoredPosition with { Y = 124 };
        CenterText.AnchoredPosition = new(0, -211);
        if (CenterImage.Owner.Get<Image>() is { } image) image.Sprite = StaticResourceLoader.Load<Sprite>(_buttonImage);
    }

    public void _StopAnimation() => Tween.Kill(this);

    protected override void Press()
    {
        _StopAnimation();
        base.Press();
    }
}

/// <summary>Counts down, and presses itself at the end.</summary>
public sealed class FullScreenAnimContinueButton : ContinueButtonBase, IPageDismissed
{
    private const float Entry = 0.24f, Hold = 0.52f;
    [Setting] public RectTransform CountDownImage = null!, CountDownText = null!, CenterText = null!;
    private int _CountDown;

    public void ShowWithFinishedCallBack(int countDown, string text, Action? callback)
    {
        _CountDown = countDown < 1 ? 3 : countDown;
        if (_Global.IsPad)
        {
            (CountDownImage.SizeDelta, CountDownImage.AnchoredPosition) = (new(480), new(0, 124));
            (CountDownText.AnchoredPosition, CountDownText.Owner.Get<Label>()!.FontSize) = (new(-23.5f, -15), 110);
            (CenterText.AnchoredPosition, CenterText.Owner.Get<Label>()!.FontSize) = (new(0, -192), 48);
        }

        ShowNumber();
        CenterText.Owner.Get<Label>()!.Text = text;
        Begin(callback);
        Transform.GetOrAddComponent<CanvasGroup>().FadeTo(1, 0.08f).BindTo(this);
        CountDownImage.LocalScale = new(0.5f);
        CountDownImage.ScaleTo(1, Entry).Ease(Ease.OutQuart).BindTo(this);
        FadeIn(CenterText);
        FadeIn(CountDownImage).OnComplete(() => _PlayCountDownAnimation(false));
    }

    public void OnPreDismiss(PageSourceType page) => Tween.Kill(this);

    private Tween FadeIn(RectTransform part)
    {
        var group = part.GetOrAddComponent<CanvasGroup>();
        group.Alpha = 0;
        return group.FadeTo(1, Entry).Ease(Ease.OutQuart).BindTo(this);
    }

    private void ShowNumber() => CountDownText.Owner.Get<Label>()!.Text = _CountDown.ToString(CultureInfo.InvariantCulture);

    private void _PlayCountDownAnimation(bool needFadeIn)
    {
        ShowNumber();
        var group = CountDownText.GetOrAddComponent<CanvasGroup>();
        group.Alpha = needFadeIn ? 0 : 1;
        new Sequence().Append(group.FadeTo(1, Entry)).Interval(Hold).Append(group.FadeTo(0, Entry)).BindTo(this);
        CountDownText.LocalScale = Vector2.One;
        CountDownText.ScaleTo(1.2f, 1).BindTo(this).OnComplete(() =>
        {
            if (_CountDown-- == 1) Press();
            else _PlayCountDownAnimation(true);
        });
    }
}
