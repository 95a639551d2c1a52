namespace QuietPieces.Game.Play;

/// <summary>The page on which a puzzle is played: board, tray, and what keeps every move.</summary>
public sealed partial class JigsawSlide : Component
{
    public const string EPictureComplete = "JigsawPictureComplete";
    private JigsawResource? _resource;
    private JigsawMetaMgr? _metaMgr;
    private JigsawPanel _jigsawPanel = null!;
    private JigsawPenHolder _penHolder = null!;

    /// <summary>The band that stays free for the bar at the top. The board's size follows from it, and saved places follow from that.</summary>
    public static float TopBgHigh => 150;

    /// <summary>The picture came home and its light has run through.</summary>
    public event Action? Completed;

    public bool IsRescueGameModel => _resource?.JigsawPictureMeta.MiniGameMode == true;

    public JigsawMetaMgr? MetaMgr => _metaMgr;

    /// <summary>Opens a puzzle whose picture is decoded.</summary>
    public static JigsawSlide Open(JigsawResource resource, SceneObject? parent = null)
    {
        var page = StaticResourceLoader.Load<SceneObject>(PagePath)!.Clone(parent).Get<JigsawSlide>()!;
        page.OnCreated(resource);
        return page;
    }

    /// <summary>All rights to the pieces end here.</summary>
    public void Close() => Owner.Destroy();

    public void OnCompletePaint()
    {
        var picture = _resource!.JigsawPictureMeta.PictureMeta;
        picture.SetStatus(PaintStatus.FINISHED);
        picture.SetProgress(100);
        QelEvent.Raise(EPictureComplete, picture);
    }

    public void OnCompleteAnimOver() => Completed?.Invoke();

    public void HideTopAndBottomAnime(float seconds)
    {
        var tray = _penHolder.Transform;
        tray.LocalMoveYTo(-Screen.Height / 2f - tray.Rect.Height, seconds).Ease(Ease.InQuad);
    }

    public void ShowFeedBack(int type, Vector2 screen) { }

    protected override void OnFrame() => _metaMgr?.DataStorage?.Step();

    protected override void OnDestroy()
    {
        if (_metaMgr is not { } mgr) return;
        JigsawPen.Release();
        mgr.Release();
        _metaMgr = null;
        Input.MultiTouch = true;
    }

    private void OnCreated(JigsawResource resource)
    {
        _resource = resource;
        var mgr = _metaMgr = resource.JigsawMgr!;
        _penHolder = Owner.Find("PenHolder")!.Get<JigsawPenHolder>()!;
        _jigsawPanel = Owner.Find("panelBg/Nodes/PenPanel")!.Get<JigsawPanel>()!;
        JigsawConfig.GetInstance().Init(mgr.Difficulty);
        mgr.Init(_jigsawPanel, _penHolder, Transform, Owner.Find("Occluder")!.Get<Empty4Raycast>(), this);
        mgr.InitMetaHolderSize();
        _penHolder.Init(mgr, null);
        _jigsawPanel.Init(mgr);
        ApplyTheme(JigsawConfig.GetInstance().GetThemeMode());
        Input.MultiTouch = false;
        mgr.StartGame();
    }

    private void ApplyTheme(int mode)
    {
        var background = Owner.Find("ThemeBg")!.Get<Image>()!;
        background.Sprite = mode < 1 ? null : JigsawConfig.GetInstance().GetBgThemeSprite(mode);
        background.Color = background.Sprite is null ? Color.Clear : Color.White;
    }
}
