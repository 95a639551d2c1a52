namespace QuietPieces.Game.Play;

/// <summary>The page on which a puzzle is played: board, tray, and what keeps every move.</summary>
public sealed partial class JigsawSlide : BasePaintView
{
    public const string EPictureComplete = "JigsawPictureComplete";
    private JigsawResource? _resource;
    private JigsawMetaMgr? _metaMgr;
    private JigsawPanel _jigsawPanel = null!;
    private JigsawPenHolder _penHolder = null!;
    private bool _isBare;

    static JigsawSlide() => Statics.OnReset(static () => CompletedPieceCount = 0);

    /// <summary>The band that stays free for the bar at the top. The board's size follows from it, and saved places follow from that.</summary>
    public static float TopBgHigh => 150;

    /// <summary>Pieces that came home since the page was opened.</summary>
    public static int CompletedPieceCount { get; private set; }

    /// <summary>The picture came home and its light has run through.</summary>
    public event Action? Completed;

    public bool IsRescueGameModel => _resource?.JigsawPictureMeta.MiniGameMode == true;

    public JigsawMetaMgr? MetaMgr => _metaMgr;

    public override PageSourceType GetPageName() => PageSourceType.Painting;

    /// <summary>Opens a decoded puzzle without the pages around it.</summary>
    public static JigsawSlide Open(JigsawResource resource, SceneObject? parent = null)
    {
        var page = new SceneObject("JigsawSlide", parent).Stretch().Add<JigsawSlide>();
        (page.panel, page._isBare) = (StaticResourceLoader.Load<SceneObject>(PagePath)!.Clone(page.Owner), true);
        page.panel.Find("BackBtnPanel")!.Active = false;
        page.Build(resource);
        return page;
    }

    public override void OnCreated()
    {
        base.OnCreated();
        var resource = (JigsawResource)_param![1];
        SetDataReport(resource.DataReport);
        Build(resource);
    }

    public override void OnFinished()
    {
        base.OnFinished();
        Release();
    }

    public override void Close()
    {
        if (_isBare) Owner.Destroy();
        else base.Close();
    }

    public override void OnCompletePaint()
    {
        var picture = _resource!.JigsawPictureMeta.PictureMeta;
        if (_isBare) picture.SetStatus(PaintStatus.FINISHED);
        else base.OnCompletePaint();
        picture.SetProgress(100);
        QelEvent.Raise(EPictureComplete, picture);
    }

    public void OnCompleteAnimOver()
    {
        Completed?.Invoke();
        if (_isBare) return;
        _resource!.IsTextureKept = true;
        PictureFinishedRouter.LaunchFinishFromCorePlay(
            new JigsawFinishedBuilder(PicturePopupType.Finishing, PaintInfo, _resource, _resource.DataReport) { ViewTexture = _resource.DisplayTexture });
    }

    public void HideTopAndBottomAnime(float seconds)
    {
        var tray = _penHolder.Transform;
        tray.LocalMoveYTo(-Screen.Height / 2f - tray.Rect.Height, seconds).Ease(Ease.InQuad);
    }

    /// <summary>Done comes when the next part may begin.</summary>
    public void ShowPartComplete(JigsawDifficultyFragment part, Action done, Action advert)
    {
        if (_isBare) Later.After(1, done, Owner);
        else JigsawFragmentCompleteAlert.ShowAlert(part, _metaMgr!, done, advert);
    }

    public void ShowFeedBack(int type, Vector2 screen) => JigsawPositiveFeedBackUI.PlayGreatAni(panel, type, screen);

    protected override string GetPrefabPath() => PagePath;

    protected override int GetTotalCount() => _metaMgr?.PieceCount ?? 0;

    protected override int GetPaintCount() => (int)((_metaMgr?.GetProgress() ?? 0) * GetTotalCount());

    protected override void SaveProgressPng() { }

    protected override void OnFrame() => _metaMgr?.DataStorage?.Step();

    protected override void OnDestroy() => Release();

    private void Release()
    {
        if (_metaMgr is not { } mgr) return;
        JigsawPen.Release();
        mgr.Release();
        _metaMgr = null;
        Input.MultiTouch = true;
    }

    private void Build(JigsawResource resource)
    {
        _resource = resource;
        CompletedPieceCount = 0;
        var mgr = _metaMgr = resource.JigsawMgr!;
        _penHolder = panel.Find("PenHolder")!.Get<JigsawPenHolder>()!;
        _jigsawPanel = panel.Find("panelBg/Nodes/PenPanel")!.Get<JigsawPanel>()!;
        JigsawConfig.GetInstance().Init(mgr.Difficulty);
        mgr.Init(_jigsawPanel, _penHolder, panel.Transform, panel.Find("Occluder")!.Get<Empty4Raycast>(), this);
        mgr.InitMetaHolderSize();
        _penHolder.Init(mgr, null);
        _jigsawPanel.Init(mgr);
        ApplyTheme(JigsawConfig.GetInstance().GetThemeMode());
        Input.MultiTouch = false;
        mgr.StartGame();
    }

    private void ApplyTheme(int mode)
    {
        var background = panel.Find("ThemeBg")!.Get<Image>()!;
        background.Sprite = mode < 1 ? null : JigsawConfig.GetInstance().GetBgThemeSprite(mode);
        background.Color = background.Sprite is null ? Color.Clear : Color.White;
    }
}
