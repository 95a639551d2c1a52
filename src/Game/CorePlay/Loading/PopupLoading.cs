namespace QuietPieces.Game.CorePlay;

/// <summary>Fetches a finished picture again. It covers the list only where that takes longer than a blink.</summary>
public abstract class PopupLoading : BaseCorePlayLoading
{
    private const string CoverPath = "Prefab/CorePlay/PicturePopup/LoadingCover";
    private const int AlmostDone = 95;
    private const float Blink = 0.3f, Fade = 0.28f;
    private CanvasGroup _loadingCover = null!;
    private Image _loadingProgress = null!;
    private int _virtualProgress;
    private bool _usedVirtualProgress;

    protected PictureMeta _pictureMeta { get; private set; } = null!;

    protected IImageRender _imageRender => PopupLoadingBuilder.GetRender();

    protected IColorRender _colorRender => PopupLoadingBuilder.GetColorRender();

    protected IPictureFinishedAction? _finishedAction => PopupLoadingBuilder.GetPictureFinishedAction();

    public override UIType getUiType() => UIType.UITypePop;

    public override bool OnBackPressed()
    {
        Dismiss(false);
        return false;
    }

    public override TransitionStyle GetTransitionStyle() => default;

    public override AnimationParams[] GetNormalAnimationParams(AnimationParams enter, AnimationParams exit) =>
        [AnimationParams.DefaultWaitAni(0, 0), AnimationParams.DefaultFadeAni(0, _loadingCover.Alpha > 0 ? Fade : 0)];

    public override void OnCreated()
    {
        base.OnCreated();
        _pictureMeta = PaintInfo.PictureMeta;
        _loadingCover = panel.Get<CanvasGroup>()!;
        Later.After(Blink, () =>
        {
            if (IsVisible) _loadingCover.FadeTo(1, Fade);
        }, Owner);
        _loadingProgress = panel.Find("ImageProgress/Fill")!.Get<Image>()!;
        Fill(0);
        MgrInput.Get(panel.Find("TopCloseButton")!).onClick += _ => Dismiss(false);
        _usedVirtualProgress = FileReady;
    }

    public override void OnWillDisappear()
    {
        base.OnWillDisappear();
        // It may still be on its way in.
        Tween.Kill(_loadingCover);
    }

    protected override string GetPrefabPath() => CoverPath;

    protected override void OnDownloadProgressUpdate(int progress) => Fill(progress);

    protected override void ShowAdThenStart() => Dismiss(true);

    protected override void EnterColorWndAnim(Action completed) => completed();

    protected override void OnFrame()
    {
        if (!_usedVirtualProgress || panel == null || _virtualProgress >= 100) return;
        _virtualProgress = IsDecoderFinished ? Math.Min(100, _virtualProgress + 5) : Math.Min(AlmostDone, _virtualProgress + 1);
        Fill(_virtualProgress);
    }

    private void Fill(int percent) => _loadingProgress.Transform.AnchorMax = new(percent / 100f, 1);

    [Asset(CoverPath)]
    private static SceneObject Template()
    {
        var root = new SceneObject("LoadingCover").Stretch().With<Image>(i => (i.Color, i.Bleeds) = (Tokens.Paper, true)).With<CanvasGroup>(static g => g.Alpha = 0);
        SwayLook.Build(root, 250);
        var bar = root.Child("ImageProgress").Size(620, 24).At(Anchor.Center, 0, -60).Fill(Tokens.Line, 12);
        bar.Child("Fill").Stretch().Fill(Tokens.Teal, 12);
        root.Child("TopCloseButton").RoundButton("ResArt/Image/Icons/x").At(Anchor.TopRight, -Tokens.PageMargin, -60);
        return root;
    }
}
