namespace QuietPieces.Game.Puzzle;

/// <summary>The board: holds the loose pieces and the finished ones, and shows the part that is being played in its middle.</summary>
public sealed partial class JigsawPanel : Component, IJigsawPenContainer
{
    [Setting] private RectTransform _bg = null!;
    [Setting] private RectTransform _panelRect = null!;
    [Setting] private RectTransform _shadowParent = null!;
    [Setting] private RectTransform _finishedTempParent = null!;
    [Setting] private RectTransform _finishedShadowParent = null!;
    [Setting] private JigsawPanelHighLight _highLight = null!;
    [Setting] private Image _borderHighLight = null!;
    [Setting] private RawImage _finishedImage = null!;
    [Setting] private Vector2 _sizeOffset;

    private readonly HashSet<JigsawPen> _displayPens = [];
    private JigsawMetaMgr _metaMgr = null!;
    private JigsawDifficultyFragment? _fragment;
    private Vector2 _size;
    private Vector2 _location;
    private Tween? _locationTweener;
    private bool _init;
    private bool _needPostSetLocation;
    private Action? _onPanelEndDrag;

    public JigsawPenViewPool ViewPool { get; } = new();

    public PieceLight Light { get; private set; } = null!;

    public PieceSounds Sounds { get; private set; } = null!;

    float IJigsawPenContainer.BoardUnit => 1;

    public SceneObject FinishedParent => _finishedTempParent.Owner;

    /// <summary>Below the finished picture. Loose pieces throw their shadows on it.</summary>
    public SceneObject FinishedShadowParent => _finishedShadowParent.Owner;

    /// <summary>For the template.</summary>
    internal void SetParts(RectTransform bg, RectTransform panelRect, RectTransform shadows, RectTransform finished, RectTransform finishedShadows, JigsawPanelHighLight highLight,
        Image border, RawImage finishedImage, Vector2 sizeOffset) =>
        (_bg, _panelRect, _shadowParent, _finishedTempParent, _finishedShadowParent, _highLight, _borderHighLight, _finishedImage, _sizeOffset) =
            (bg, panelRect, shadows, finished, finishedShadows, highLight, border, finishedImage, sizeOffset);

    /// <summary>What answers the rules, before they begin: the saved game may come home at once.</summary>
    public void Prepare(JigsawMetaMgr mgr)
    {
        ViewPool.Init(mgr);
        (Light, Sounds) = (new(mgr), new(mgr));
    }

    public void Init(JigsawMetaMgr mgr)
    {
        _metaMgr = mgr;
        mgr.EStageChange.Subscribe(OnStageChange);
        _fragment = mgr.Fragment;
        AdjustAnchor();
        _size = JigsawConfig.PanelSize;
        Refresh();
        InitPanelPens();
        _borderHighLight.Enabled = false;
        _finishedImage.Material = StaticResourceLoader.Load<Material>("ResArt/Material/Jigsaw/FinishedMask/finished_4_progress");
        _needPostSetLocation = true;
    }

    public void Release()
    {
        ViewPool.Clear();
        Light.Release();
        Sounds.Release();
    }

    public void SetSize(Vector2 size)
    {
        _size = size;
        Refresh();
    }

    /// <summary>Puts the board where it belongs in this window, in its size and scale.</summary>
    public void Refresh()
    {
        float scale = JigsawConfig.BoardScale;
        var whole = JigsawConfig.GetDesignSize();
        _bg.AnchoredPosition = Vector2.Lerp(_location * scale, MiddleOfAll, _wayToCenter);
        _bg.SizeDelta = _size + _sizeOffset;
        _bg.LocalScale = Vector2.Lerp(new(scale), whole / _size * JigsawConfig.ScaleFor(whole.Y), _wayToCenter);
    }

    /// <summary>Runs after every drop on the board.</summary>
    public void SetEndDragEvent(Action? ended) => _onPanelEndDrag = ended;

    /// <summary>The whole picture, for a thumbnail of the progress.</summary>
    public RawImage GetFinishedRawImage()
    {
        _finishedImage.Texture = _metaMgr.GetDisplayTexture();
        _finishedImage.Owner.Active = true;
        return _finishedImage;
    }

    /// <summary>Hangs the board below the page itself, where it stands: so it leaves with the page.</summary>
    public void SetMask(RectTransform page) => Owner.SetParent(page.Owner, keepPlace: true);

    public SceneObject GetViewParent() => _panelRect.Owner;

    public SceneObject GetShadowParent() => _shadowParent.Owner;

    public void Add(JigsawPen pen) => _displayPens.Add(pen);

    public void Remove(JigsawPen pen) => _displayPens.Remove(pen);

    protected override void OnFirstFrame()
    {
        // Without a puzzle there is nothing to start.
        if (_metaMgr is null || _fragment is not { } part) return;
        _highLight.Init(_metaMgr.PictureInfo);
        _highLight.AddFragment(part);
        SetLocation(GetStageLocation(part));
        _init = true;
        _highLight.SetVisible(!part.IsLast(), fade: false);
        Refresh();
    }

    protected override void OnLateFrame() => ViewPool.RefreshAll();

    protected override void OnDestroy()
    {
        if (_finishedImage.Alive()) _finishedImage.Texture = null;
        QelCoroutineUtil.CancelDispatchByTag(Owner);
    }

    /// <summary>The middle of the band between the top bar and the tray.</summary>
    private void AdjustAnchor()
    {
        var (bottom, top) = JigsawConfig.GetBoardBand();
        _bg.AnchorMin = _bg.AnchorMax = new(0.5f, (bottom + top) / 2 / Screen.Height);
    }

    /// <summary>Finished pieces first, then the larger groups: what is made later lies on top.</summary>
    private void InitPanelPens()
    {
        foreach (var meta in _metaMgr.GetFinishedPens()) CreatePen(meta);
        foreach (var group in _metaMgr.GetLinkedPens().Values.OrderByDescending(static group => group.Count))
        {
            foreach (var meta in group) CreatePen(meta);
        }
    }

    private JigsawPen CreatePen(JigsawItemMeta meta)
    {
        var pen = JigsawPen.Create(_metaMgr, meta, this);
        if (meta.IsLinked() && meta.FirstLinkMeta?.Pen is { } head) pen.PickPen = head;
        // The views of finished pieces come and go with what can be seen.
        if (!meta.Finished) pen.BindView(ViewPool.Rent());
        return pen;
    }
}
