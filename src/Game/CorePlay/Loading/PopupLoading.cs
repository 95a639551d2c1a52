namespace QuietPieces.Game.CorePlay;

/// <summary>Covers a list while a finished picture is fetched again.</summary>
public abstract class PopupLoading : BaseCorePlayLoading
{
    private const string CoverPath = "Prefab/CorePlay/PicturePopup/LoadingCover";
    private const int AlmostDone = 95;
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
        [AnimationParams.DefaultFadeAni(0.28f, 0.28f), AnimationParams.DefaultFadeAni(0.28f, 0.28f)];

    public override void OnCreated()
    {
        base.OnCreated();
        _pictureMeta = PaintInfo.PictureMeta;
        _loadingProgress = panel.Find("ImageProgress/Fill")!.Get<Image>()!;
        Fill(0);
        MgrInput.Get(panel.Find("TopCloseButton")!).onClick += _ => Dismiss(false);
        _usedVirtualProgress = FileReady;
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
        var root = new SceneObject("LoadingCover").Stretch().With<Image>(i => (i.Color, i.Bleeds) = (Tokens.Paper, true));
        SwayLook.Build(root, 250);
        var bar = root.Child("ImageProgress").Size(620, 24).At(Anchor.Center, 0, -60).Fill(Tokens.Line, 12);
        bar.Child("Fill").Stretch().Fill(Tokens.Teal, 12);
        root.Child("TopCloseButton").RoundButton("ResArt/Image/Icons/x").At(Anchor.TopRight, -Tokens.PageMargin, -60);
        return root;
    }
}
