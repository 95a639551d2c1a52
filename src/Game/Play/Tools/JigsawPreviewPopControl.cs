using System.Globalization;

namespace QuietPieces.Game.Play;

/// <summary>A small window with the picture, like the lid of the box. It can be moved about, and makes room for the card between two parts.</summary>
public sealed class JigsawPreviewPopControl : Component, IPointerDown, IBeginDrag, IDrag, IEndDrag
{
    internal const string Path = "Prefab/uGUI/Jigsaw/JigsawPreviewPop";
    private const string MovedTo = "JigsawPreviewPop_MovedTo";
    private const float BackAfterCard = 1.08f, Side = 460, WideSide = 1.5f * Side, BesideButtons = 12, SeenThrough = 0.4f, AsideTime = 0.4f;

    /// <summary>The cross reaches beyond the corner.</summary>
    private const float Cross = 22;
    private static readonly Vector2 OriginPos = new(0, -516);
    [Setting] public SceneObject closeButton = null!;
    [Setting] public RawImage previewImage = null!;
    [Setting] public CanvasGroup group = null!;
    private JigsawMetaMgr _metaMgr = null!;
    private JigsawShowPicMgr _picMgr = null!;
    private Routine? _lateVisible;
    private Vector2 _dragOffset;
    private bool _visible;
    private bool _coversHand;
    private JigsawItemMeta? _held;

    /// <summary>Where the player put it. A smaller window shows it at the nearest place inside and takes nothing from that.</summary>
    private Vector2? _putAt;

    private Rect OnScreen
    {
        get
        {
            var (middle, size) = (Screen.ToScreen(Transform.Position), Transform.Rect.Size);
            return new(middle.X - size.X / 2, middle.Y - size.Y / 2, size.X, size.Y);
        }
    }

    private string Puzzle => _metaMgr.JigsawPictureMeta.PictureMeta.GetID();

    public void Init(JigsawMetaMgr metaMgr, JigsawShowPicMgr picMgr)
    {
        (_metaMgr, _picMgr) = (metaMgr, picMgr);
        previewImage.Texture = metaMgr.GetDisplayTexture();
        MgrInput.Get(closeButton).onClick = _ => picMgr.Toggle();
        _putAt = Remembered();
        if (metaMgr.Fragment is { } part) OnFragmentChange(part);
        metaMgr.EStageChange.Subscribe(OnFragmentChange);
        JigsawFragmentCompleteAlert.EAnimEvent1.Subscribe(Hide);
        JigsawFragmentCompleteAlert.EAnimEvent2.Subscribe(ComeBack);
        QelEvent.Subscribe<PictureMeta>(JigsawSlide.EPictureComplete, OnPictureComplete);
    }

    /// <summary>In its size and its place for this window.</summary>
    public void Arrange()
    {
        Transform.SizeDelta = new Vector2(WideTable.IsOn ? WideSide : Side);
        if (_putAt is { } place) MoveTo(place);
        else ResetToOrigin();
    }

    /// <summary>In a wide window beside the tools, unless the part that is played lies there.</summary>
    public void ResetToOrigin()
    {
        var place = OriginPos;
        if (CorePlayButtonLayoutManager.GetInstance(CorePlayButtonLayoutName.CorePlay) is { } buttons && buttons.GetCovered(CorePlayButtonLayoutPosition.TopRight) is { } tools)
        {
            const float away = BesideButtons + Cross + WideSide / 2;
            float x = tools.X - away;
            if (_metaMgr.Fragment is { } part && _metaMgr.Panel.GetPartRect(part) is var played && buttons.GetCovered(CorePlayButtonLayoutPosition.TopLeft) is { } back
                && played.X - Screen.Window.X > Screen.Window.Right - played.Right + 1) x = back.Right + away;
            place = new Vector2(x - Screen.Width / 2f, tools.Top - Cross - WideSide / 2 - Screen.Height);
        }

        MoveTo(place);
    }

    public void SetVisible(bool visible, bool force)
    {
        if (visible == _visible && !force) return;
        _lateVisible?.Stop();
        _lateVisible = null;
        _visible = group.TakesTouches = visible;
        Tween.Kill(group);
        if (visible) group.FadeTo(_coversHand ? SeenThrough : 1, 0.24f).Ease(Ease.OutQuart);
        else group.FadeTo(0, 0.36f).Ease(Ease.InQuad);
    }

    /// <summary>The whole picture, or a square around the part that is played.</summary>
    public void OnFragmentChange(JigsawDifficultyFragment part)
    {
        if (_putAt is null) ResetToOrigin();
        previewImage.Uv = new Rect(0, 0, 1, 1);
        if (!QelXMaster.GameConfigBoolValue("jigsaw_preview_thumbnail_segment_switch")) return;
        // y runs from -1 to 0 there.
        var box = part.GetBoundBox(_metaMgr.PictureInfo);
        float side = box.Height, x = MathF.Max(MathF.Min(box.Center.X, 1 - side / 2), side / 2);
        previewImage.Uv = new Rect(x - side / 2, Math.Clamp(box.Center.Y + 1 - side / 2, 0, 1 - side), side, side);
    }

    public void OnPointerDown(PointerEvent e) => _dragOffset = Transform.AnchoredPosition - e.Position;

    public void OnBeginDrag(PointerEvent e) { }

    public void OnDrag(PointerEvent e)
    {
        MoveTo(e.Position + _dragOffset);
        _putAt = Transform.AnchoredPosition;
    }

    public void OnEndDrag(PointerEvent e) => KeepPlace();

    /// <summary>A piece that is carried below it stays in sight, also once it is put down.</summary>
    protected override void OnFrame()
    {
        var before = _held;
        _held = _metaMgr.Held;
        if (_visible && _held is null && before is { Finished: false, Pen: { } put }) MakeRoomFor(put.GetBoundRect());
        bool covers = _held?.Pen is { } pen && pen.GetBoundRect().Overlaps(OnScreen);
        if (covers == _coversHand) return;
        _coversHand = covers;
        if (_visible) SetVisible(true, force: true);
    }

    protected override void OnEnable() => Screen.WindowChanged += Arrange;

    protected override void OnDisable() => Screen.WindowChanged -= Arrange;

    protected override void OnDestroy()
    {
        JigsawFragmentCompleteAlert.EAnimEvent1.UnSubscribe(Hide);
        JigsawFragmentCompleteAlert.EAnimEvent2.UnSubscribe(ComeBack);
        QelEvent.UnSubscribe<PictureMeta>(JigsawSlide.EPictureComplete, OnPictureComplete);
    }

    /// <summary>It lies there the next evening, too.</summary>
    private void KeepPlace()
    {
        if (_putAt is { } at) QelPreferences.SetString(MovedTo, FormattableString.Invariant($"{Puzzle}|{at.X:0}|{at.Y:0}"));
    }

    /// <summary>Of the puzzle whose window was moved last.</summary>
    private Vector2? Remembered() => QelPreferences.GetString(MovedTo).Split('|') is [var puzzle, var x, var y] && puzzle == Puzzle
        && float.TryParse(x, CultureInfo.InvariantCulture, out float left) && float.TryParse(y, CultureInfo.InvariantCulture, out float top) ? new(left, top) : null;

    private void MoveTo(Vector2 place)
    {
        Tween.Kill(Transform);
        Transform.AnchoredPosition += _metaMgr.Panel.WayInside(OnScreen.Grow(Cross), place - Transform.AnchoredPosition);
    }

    /// <summary>What lies wholly below it would be lost. It goes the shortest way that the table has room for.</summary>
    private void MakeRoomFor(Rect piece)
    {
        var own = OnScreen;
        if (own.Union(piece) != own) return;
        var grown = own.Grow(Cross);
        var ways = new Vector2[] { new(piece.X - grown.Right, 0), new(piece.Right - grown.X, 0), new(0, piece.Y - grown.Top), new(0, piece.Top - grown.Y) };
        var free = ways.Where(way => Vector2.Distance(_metaMgr.Panel.WayInside(grown, way), way) < 1).OrderBy(static way => way.Length()).ToArray();
        if (free.Length == 0) return;
        var place = Transform.AnchoredPosition + free[0];
        if (_putAt is not null) _putAt = place;
        KeepPlace();
        Transform.MoveTo(place, AsideTime).Ease(Ease.OutQuart);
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
        const float margin = 16;
        var root = new SceneObject("JigsawPreviewPop").Size(Side, Side).At(Anchor.Top).CardLook(30).With<CanvasGroup>(static g => g.Alpha = 0);
        root.Transform.Pivot = new Vector2(0.5f);
        var picture = root.Child("Window").Stretch(Edges.All(margin)).With<RectMask>(static m => m.Radius = 20).Child("Picture").Stretch().With<RawImage>(static i => i.RaycastTarget = false);
        var close = root.Child("BtnClose").RoundButton("ResArt/Image/Icons/x", 72, 34).At(Anchor.TopRight, 20, 20);
        return root.With<JigsawPreviewPopControl>(p => (p.closeButton, p.previewImage, p.group) = (close, picture.Get<RawImage>()!, root.Get<CanvasGroup>()!));
    }
}
