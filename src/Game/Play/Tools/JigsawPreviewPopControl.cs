namespace QuietPieces.Game.Play;

/// <summary>A small window with the picture. It can be moved about, and makes room for the card between two parts.</summary>
public sealed class JigsawPreviewPopControl : Component, IPointerDown, IBeginDrag, IDrag, IEndDrag
{
    internal const string Path = "Prefab/uGUI/Jigsaw/JigsawPreviewPop";
    private const float BackAfterCard = 1.08f, Margin = 48;
    private static readonly Vector2 OriginPos = new(0, -516);
    [Setting] public SceneObject closeButton = null!;
    [Setting] public RawImage previewImage = null!;
    [Setting] public CanvasGroup group = null!;
    private JigsawMetaMgr _metaMgr = null!;
    private JigsawShowPicMgr _picMgr = null!;
    private Routine? _lateVisible;
    private Vector2 _dragOffset;
    private bool _visible;
    private bool _isMoved;

    public void Init(JigsawMetaMgr metaMgr, JigsawShowPicMgr picMgr)
    {
        (_metaMgr, _picMgr) = (metaMgr, picMgr);
        previewImage.Texture = metaMgr.GetDisplayTexture();
        MgrInput.Get(closeButton).onClick = _ => picMgr.Toggle();
        if (metaMgr.Fragment is { } part) OnFragmentChange(part);
        metaMgr.EStageChange.Subscribe(OnFragmentChange);
        JigsawFragmentCompleteAlert.EAnimEvent1.Subscribe(Hide);
        JigsawFragmentCompleteAlert.EAnimEvent2.Subscribe(ComeBack);
        QelEvent.Subscribe<PictureMeta>(JigsawSlide.EPictureComplete, OnPictureComplete);
    }

    public void ResetToOrigin()
    {
        Transform.AnchoredPosition = OriginPos with { X = FindRoomBeside() };
        _isMoved = false;
    }

    public void SetVisible(bool visible, bool force)
    {
        if (visible == _visible && !force) return;
        _lateVisible?.Stop();
        _lateVisible = null;
        _visible = group.TakesTouches = visible;
        Tween.Kill(group);
        if (visible) group.FadeTo(1, 0.24f).Ease(Ease.OutQuart);
        else group.FadeTo(0, 0.36f).Ease(Ease.InQuad);
    }

    /// <summary>The whole picture, or a square around the part that is played.</summary>
    public void OnFragmentChange(JigsawDifficultyFragment part)
    {
        if (!_isMoved) ResetToOrigin();
        previewImage.Uv = new Rect(0, 0, 1, 1);
        if (!QelXMaster.GameConfigBoolValue("jigsaw_preview_thumbnail_segment_switch")) return;
        // y runs from -1 to 0 there.
        var box = part.GetBoundBox(_metaMgr.PictureInfo);
        float side = box.Height, x = MathF.Max(MathF.Min(box.Center.X, 1 - side / 2), side / 2);
        previewImage.Uv = new Rect(x - side / 2, Math.Clamp(box.Center.Y + 1 - side / 2, 0, 1 - side), side, side);
    }

    public void OnPointerDown(PointerEvent e) => _dragOffset = Transform.Position - Screen.ToWorld(e.Position);

    public void OnBeginDrag(PointerEvent e) { }

    public void OnDrag(PointerEvent e)
    {
        _isMoved = true;
        MoveTo(Screen.ToWorld(e.Position) + _dragOffset);
    }

    public void OnEndDrag(PointerEvent e) { }

    protected override void OnEnable() => Screen.WindowChanged += OnWindowChanged;

    protected override void OnDisable() => Screen.WindowChanged -= OnWindowChanged;

    protected override void OnDestroy()
    {
        JigsawFragmentCompleteAlert.EAnimEvent1.UnSubscribe(Hide);
        JigsawFragmentCompleteAlert.EAnimEvent2.UnSubscribe(ComeBack);
        QelEvent.UnSubscribe<PictureMeta>(JigsawSlide.EPictureComplete, OnPictureComplete);
    }

    /// <summary>A wide window has room for it left of the part that is played, below the way back, or at the part's right.</summary>
    private float FindRoomBeside()
    {
        if (!WideTable.IsOn || _metaMgr.Fragment is not { } playing) return OriginPos.X;
        Rect window = Screen.Window, part = _metaMgr.Panel.GetPartRect(playing);
        float side = Transform.Rect.Width + 2 * Margin;
        return (part.X - window.X >= side ? (window.X + part.X) / 2 : part.Right + side / 2) - Screen.Width / 2f;
    }

    private void OnWindowChanged()
    {
        if (_isMoved) MoveTo(Transform.Position);
        else ResetToOrigin();
    }

    private void MoveTo(Vector2 world)
    {
        var board = _metaMgr.Panel.GetBoundRect();
        Transform.Position = Vector2.Clamp(world, Screen.ToWorld(new Vector2(board.X, board.Y)), Screen.ToWorld(new Vector2(board.Right, board.Top)));
    }

    private void Hide() => SetVisible(false, force: false);

    private void ComeBack() => _lateVisible = Later.After(BackAfterCard, () =>
    {
        if (_picMgr.IsOnDown) SetVisible(true, force: false);
    }, Owner);

    private void OnPictureComplete(PictureMeta picture) => Hide();

    [Asset(Path)]
    private static SceneObject Template()
    {
        const float side = 460, margin = 16;
        var root = new SceneObject("JigsawPreviewPop").Size(side, side).At(Anchor.Top).CardLook(30).With<CanvasGroup>(static g => g.Alpha = 0);
        root.Transform.Pivot = new Vector2(0.5f);
        var picture = root.Child("Window").Stretch(Edges.All(margin)).With<RectMask>(static m => m.Radius = 20).Child("Picture").Stretch().With<RawImage>(static i => i.RaycastTarget = false);
        var close = root.Child("BtnClose").RoundButton("ResArt/Image/Icons/x", 72, 34).At(Anchor.TopRight, 20, 20);
        return root.With<JigsawPreviewPopControl>(p => (p.closeButton, p.previewImage, p.group) = (close, picture.Get<RawImage>()!, root.Get<CanvasGroup>()!));
    }
}
