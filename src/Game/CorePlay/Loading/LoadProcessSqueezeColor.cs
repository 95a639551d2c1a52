using System.Globalization;

namespace QuietPieces.Game.CorePlay;

/// <summary>A bar that fills.</summary>
public class LoadProcessSqueezeColor : LoadProcessViewBase
{
    private const float Fade = 0.28f;
    [Setting] public CanvasGroup panelGroup = null!;
    [Setting] public SceneObject buttonObj = null!;
    [Setting] public RectTransform progressRect = null!;
    [Setting] public ProgressBar progressBar = null!;
    [Setting] public Label? progressText;
    [Setting] public float progressDelay = 0.3f;
    [Setting] public string? iconImage;
    private Tween? _progressTween;
    private bool _isTweening;

    public override SceneObject BackButton => buttonObj;

    /// <summary>The last tenth goes a little slower than the rest.</summary>
    protected virtual float progressCurve(float progress) => Ease.InOutSine(progress) * 0.3f + progress * 0.7f;

    public override bool NeedWaitAnim() => _isTweening || ShowState;

    public override IEnumerator<Wait?> GetShowAnim()
    {
        yield break;
    }

    public override IEnumerator<Wait?> GetHideAnim()
    {
        yield break;
    }

    public override IEnumerator<Wait?> GetEnterPlayAnim(BaseUI? playPage, Action? beforeStart)
    {
        while (NeedWaitAnim()) yield return null;
        beforeStart?.Invoke();
        BeforeFade();
        bool done = false;
        panelGroup.FadeTo(0, Fade).Ease(Ease.InOutCubic).OnComplete(() => done = true);
        while (!done) yield return null;
    }

    public override void OnTweenProgress(float progress)
    {
        int target = (int)MathF.Round(progressCurve(progress / 100) * 100);
        _progressTween?.Kill();
        _isTweening = true;
        _progressTween = Tween.To(() => progressBar.Progress, value =>
        {
            int n = (int)value;
            if (n == progressBar.Progress) return;
            progressBar.Progress = n;
            if (progressText is not null) progressText.Text = n.ToString(CultureInfo.InvariantCulture) + "%";
        }, target, progressDelay).Ease(Ease.OutCubic).BindTo(this).OnComplete(() =>
        {
            progressBar.Progress = target;
            if (progressText is not null) progressText.Text = target.ToString(CultureInfo.InvariantCulture) + "%";
            _isTweening = false;
        });
    }

    public override void SetBackButtonEnable(bool enable) => buttonObj.Active = enable;

    protected virtual void BeforeFade() { }

    protected virtual void InitView()
    {
        progressBar.SetFgImageColor(ThemeUtil.GetControlColor());
        if (progressBar.Icon is { } icon && iconImage is not null) icon.Sprite = StaticResourceLoader.Load<Sprite>(iconImage);
        progressRect.SetSizeDeltaX(_Global.IsPad ? 1200 : 800);
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        InitView();
    }
}

/// <summary>The view of this game.</summary>
public class LoadProcessJigsaw : LoadProcessSqueezeColor
{
    [Setting] public Label loadingText = null!;

    protected override void InitView()
    {
        progressBar.SetFgImageColor(ThemeUtil.GetControlColor());
        if (progressBar.Icon is { } icon) icon.Enabled = false;
        progressRect.SetSizeDeltaX(_Global.IsPad ? 939 : 626);
        loadingText.Text = QelLanguage.GetTextWithId(103000, "Loading");
    }

    [Asset(PopupLoadingBuilder.ViewJigsaw)]
    private static SceneObject Template()
    {
        var root = new SceneObject("LoadProcessJigsaw").Stretch().With<CanvasGroup>().With<Image>(i => (i.Color, i.Bleeds) = (Tokens.Paper, true));
        SwayLook.Build(root, 330);
        var text = root.Child("LoadingText").Size(900, 70).At(Anchor.Center, 0, 12).Text("Loading", Tokens.RowText, Tokens.Ink, 800);
        var bar = root.Child("Progress").Size(939, 28).At(Anchor.Center, 0, -70).Fill(Tokens.Line, 14);
        var fill = bar.Child("Fill").Size(0, 28).At(Anchor.Left).Fill(Tokens.Teal, 14);
        bar.With<ProgressBar>(p => p.ProgressImage = fill.Get<Image>());
        var percent = root.Child("Percent").Size(300, 60).At(Anchor.Center, 0, -134).Text("0%", Tokens.BodyText, Tokens.Soft, 800);
        var tip = root.Child("Tip").Size(_Global.CanvasWidth - 2 * Tokens.PageMargin, 110).Bottom(220).Text("", 40, Tokens.Soft).Fitted(lines: true);
        tip.With<LoadingTipPlainText>(t => t.tipText = tip.Get<Label>()!);
        var back = root.Child("BackBtn").RoundButton("ResArt/Image/Icons/caretLeft").At(Anchor.TopLeft, Tokens.PageMargin, -60);
        return root.With<LoadProcessJigsaw>(v =>
        {
            (v.panelGroup, v.buttonObj, v.progressRect) = (root.Get<CanvasGroup>()!, back, bar.Transform);
            (v.progressBar, v.progressText, v.loadingText) = (bar.Get<ProgressBar>()!, percent.Get<Label>(), text.Get<Label>()!);
            // The bar isn't waited for once the puzzle is ready.
            v.progressDelay = 0.1f;
        });
    }
}

/// <summary>The same, with an indicator of its own that goes before the page does.</summary>
public sealed class LoadProcessBible : LoadProcessJigsaw
{
    protected override void BeforeFade() => Later.After(0.1f, () => Owner.Find("Others/Loading")?.Hide());
}

/// <summary>Turns a little while the player waits.</summary>
public sealed class SwayLook : Component
{
    /// <summary>The pieces of the start, in the same warm light, this far above the middle.</summary>
    internal static void Build(SceneObject page, float height)
    {
        page.Child("Bg").Stretch().With<Image>(i => (i.Sprite, i.Bleeds, i.RaycastTarget) = (StaticResourceLoader.Load<Sprite>("ResArt/Image/Other/imgGlow"), true, false));
        page.Child("Logo").Icon("ResArt/Image/Other/imgLogo", 440, Color.White).At(Anchor.Center, 0, height).With<SwayLook>();
    }

    protected override void OnEnable() => new Sequence().Append(Transform.RotateTo(9, 0.7f).Ease(Ease.InOutSine)).Append(Transform.RotateTo(-9, 0.7f).Ease(Ease.InOutSine)).Loops(-1).BindTo(this);

    protected override void OnDisable() => Tween.Kill(this);
}
