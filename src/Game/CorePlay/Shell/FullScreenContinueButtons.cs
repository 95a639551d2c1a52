using System.Globalization;

namespace QuietPieces.Game.CorePlay;

/// <summary>Covers a page until the player wants to go on.</summary>
public abstract class ContinueButtonBase : Component
{
    private Action? _CallBack;
    private bool _pressed;

    public bool ConsumeEscapeKeyDown()
    {
        Press();
        return true;
    }

    protected void Begin(Action? callback)
    {
        QelLog.LogTrace($"{GetType().Name} ShowWithFinishedCallBack");
        _CallBack = callback;
        MgrInput.Get(Owner).onClick = _ => Press();
    }

    /// <summary>Once. However the callback ends, the page is free again.</summary>
    protected virtual void Press()
    {
        if (_pressed) return;
        _pressed = true;
        QelLog.LogTrace($"{GetType().Name} _ButtonClicked");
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

    /// <summary>Lies over everything that its page has.</summary>
    protected static SceneObject Ground(string name) => new SceneObject(name).Stretch()
        .With<Canvas>(static c => (c.OverrideSorting, c.Layer) = (true, "Top")).With<Raycaster>()
        .With<Image>(static i => (i.Color, i.Bleeds) = (UIColorHelper.BlackAlpha70, true)).With<CanvasGroup>();

    protected static RectTransform Words(SceneObject root, float y, float size) =>
        root.Child("CenterText").Size(_Global.CanvasWidth - 2 * Tokens.PageMargin, 100).At(Anchor.Center, 0, y)
            .Text("", size, Color.White, 800).Fitted().With<CanvasGroup>().Transform;
}

/// <summary>With a label that breathes.</summary>
public sealed class FullScreenContinueButton : ContinueButtonBase
{
    public const string Template = "Prefab/CorePlay/FullScreenContinueButton";
    private const string _buttonImage = "ResArt/Image/Other/imgBackDrawPage";
    private const float Half = 0.9f;
    [Setting] public RectTransform CenterText = null!, CenterImage = null!;
    private Tween? _centerTextScaleSequence, _centerTextAlphaSequence;

    public void ShowWithFinishedCallBack(Action? callback)
    {
        Begin(callback);
        var label = CenterText.Owner.Part<Label>();
        (label.Text, label.FontSize, CenterText.AnchoredPosition) = (QelLanguage.GetTextWithId(108004, "Click to Continue"), 60, new(0, -211));
        var group = CenterText.GetOrAddComponent<CanvasGroup>();
        _centerTextScaleSequence = Breathe(CenterText.ScaleTo(0.98f, Half), CenterText.ScaleTo(1, Half));
        _centerTextAlphaSequence = Breathe(group.FadeTo(0.4f, Half), group.FadeTo(1, Half));
        CenterImage.SetAnchoredPositionY(124);
        var image = CenterImage.Owner.Part<Image>();
        image.Sprite = StaticResourceLoader.Load<Sprite>(_buttonImage);
        image.SetNativeSize();
    }

    public void _StopAnimation()
    {
        _centerTextScaleSequence?.Kill();
        _centerTextAlphaSequence?.Kill();
    }

    protected override void Press()
    {
        _StopAnimation();
        base.Press();
    }

    private Tween Breathe(Tween there, Tween back) => new Sequence().Append(there.Ease(Ease.InOutQuad)).Append(back.Ease(Ease.InOutQuad)).Loops(-1).BindTo(this);

    [Asset(Template)]
    private static SceneObject Build()
    {
        var root = Ground(nameof(FullScreenContinueButton));
        var picture = root.Child("CenterImage").At(Anchor.Center).Icon(_buttonImage, 200, Color.White);
        return root.With<FullScreenContinueButton>(b => (b.CenterImage, b.CenterText) = (picture.Transform, Words(root, -211, 60)));
    }
}

/// <summary>Counts down, and presses itself at the end.</summary>
public sealed class FullScreenAnimContinueButton : ContinueButtonBase, IPageDismissed
{
    public const string Template = "Prefab/CorePlay/FullScreenAnimContinueButton";
    private const float Entry = 0.24f, Hold = 0.52f;
    [Setting] public RectTransform CountDownImage = null!, CountDownText = null!, CenterText = null!;
    private int _CountDown;

    public void ShowWithFinishedCallBack(int countDown, string text, Action? callback)
    {
        Begin(callback);
        _CountDown = countDown < 1 ? 3 : countDown;
        if (_Global.IsPad)
        {
            (CountDownImage.SizeDelta, CountDownImage.AnchoredPosition) = (new(480), new(0, 124));
            (CountDownText.AnchoredPosition, CountDownText.Owner.Part<Label>().FontSize) = (new(-23.5f, -15), 110);
            (CenterText.AnchoredPosition, CenterText.Owner.Part<Label>().FontSize) = (new(0, -192), 48);
        }

        ShowNumber();
        CenterText.Owner.Part<Label>().Text = text;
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

    private void ShowNumber() => CountDownText.Owner.Part<Label>().Text = _CountDown.ToString(CultureInfo.InvariantCulture);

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

    /// <summary>A disc with the number and the sign of seconds behind it.</summary>
    [Asset(Template)]
    private static SceneObject Build()
    {
        var root = Ground(nameof(FullScreenAnimContinueButton));
        root.Part<CanvasGroup>().Alpha = 0;
        var disc = root.Child("CountDownImage").Size(400, 400).At(Anchor.Center, 0, 124).Shape(Tokens.Teal, 240).With<CanvasGroup>();
        var number = disc.Child("CountDownText").Size(160, 160).At(Anchor.Center, -20, -12).Text("", 96, Color.White, 900).With<CanvasGroup>();
        disc.Child("Seconds").Size(60, 80).At(Anchor.Center, 38, -28).Text("s", 48, Color.White, 800);
        return root.With<FullScreenAnimContinueButton>(b =>
            (b.CountDownImage, b.CountDownText, b.CenterText) = (disc.Transform, number.Transform, Words(root, -160, Tokens.RowText)));
    }
}
