namespace QuietPieces.Game.Home;

/// <summary>A theme as a wall of thumbnails. Its first row begins below the bar, wherever that stands.</summary>
public sealed class TodayPageNewCategory : BaseToday
{
    private const float Same = 0.0001f;
    [Setting] public VHScrollRect _scroll = null!;
    [Setting] public RectTransform _content = null!;
    private PageTodayNewCategoryAdapter _adapter = null!;
    private RectTransform _top = null!;
    private float _lastOffsetY;

    public RecycleView RecycleView { get; private set; } = null!;

    public ScrollRectFaster GetScroll() => _scroll;

    public RectTransform GetContent() => _content;

    public void Init(ScrollRectFaster parent, RectTransform top)
    {
        _top = top;
        _scroll.parentScroll = TodayPageConfig.Config.PageTodayScrollEnable ? parent : null;
        float below = _Global.GetScrollViewBottomOffset() + 136;
        RecycleView = Owner.Add<RecycleView>();
        _adapter = Owner.Add<PageTodayNewCategoryAdapter>();
        _adapter.Init(_content, below);
        RecycleView.Init(_scroll, _adapter, 0, below);
    }

    public override void UpdatePageVm(TodayTagVm tag)
    {
        _adapter.UpdateData(tag, _top.AnchoredPosition.Y);
        _scroll.Movement = tag.Selected ? MovementKind.Elastic : MovementKind.Clamped;
        _lastOffsetY = _content.AnchoredPosition.Y - _top.AnchoredPosition.Y;
    }

    public void OnTopPosChanged(float y)
    {
        float place = _lastOffsetY + y;
        var now = _content.AnchoredPosition;
        if (MathF.Abs(now.Y - place) > Same) _content.AnchoredPosition = now with { Y = place };
    }

    public override void OnPageUnSelected()
    {
        _lastOffsetY = _content.AnchoredPosition.Y - _top.AnchoredPosition.Y;
        Tween.Kill(_content);
        _scroll.StopMovement();
    }
}

/// <summary>Rows of pictures, with room for the bar before them, and behind them as much as the bar needs to fold.</summary>
public sealed class PageTodayNewCategoryAdapter : RecycleAdapter<ViewHolder>
{
    private const int Top = 1, Bottom = 2;
    private RectTransform _content = null!;
    private TodayTagVm? _vm;
    private TodayItem84? _bottom;
    private object _lengths = new();
    private bool _lastSelectedStatus;
    private float _bottomHeight, _offsetBottom;

    public override object Lengths => _lengths;

    public void Init(RectTransform content, float offsetBottom) =>
        (_content, _offsetBottom) = (content, offsetBottom);

    public void UpdateData(TodayTagVm tag, float topPos)
    {
        if (ReferenceEquals(tag, _vm) && tag.Selected == _lastSelectedStatus) return;
        bool keep = _vm?.Meta.TagId == tag.Meta.TagId;
        (_vm, _lastSelectedStatus) = (tag, tag.Selected);
        float y = keep ? _content.AnchoredPosition.Y : topPos;
        CalculateBottomHeight();
        GetRecycleView().GetLayoutManager()!.ScrollToAnchoredPosition(_content.AnchoredPosition with { Y = y }, true);
    }

    public int GetPictureRows() => _vm is null ? 0 : (_vm.DisplayMetas.Count + Columns.Count - 1) / Columns.Count;

    /// <summary>The room above them holds none, and that below them holds no more.</summary>
    public override int? PicturesAbove(int position, int columns) => Math.Min(Math.Max(0, position - 1) * columns, _vm?.DisplayMetas.Count ?? 0);

    public override void Regroup() => CalculateBottomHeight();

    public override int GetItemCount() => _vm is null ? 0 : GetPictureRows() + 2;

    public override int GetItemViewType(int position) => position == 0 ? Top : position > GetPictureRows() ? Bottom : DEFAULT_VIEW_TYPE;

    public override ViewHolder OnCreateView(SceneObject parent, int viewType)
    {
        if (viewType is not (Top or Bottom))
        {
            var row = StaticResourceLoader.Load<SceneObject>(RowPictureItem.GetPrefabPath());
            return CanvasController.InstantiateGameObject(row, parent)!.Get<RowPictureItem>()!;
        }

        var room = CanvasController.InstantiateGameObject(TodayItemMeta.FindPrefab(84)!, parent)!.Get<TodayItem84>()!;
        room.Height = viewType == Top ? TodayPageConfig.TopHeight : _bottomHeight;
        if (viewType == Bottom) _bottom = room;
        return room;
    }

    public override void OnBindView(ViewHolder view, int position)
    {
        if (view is TodayItem84 room)
        {
            if (position > 0) room.Height = _bottomHeight;
            return;
        }

        var pictures = new PictureMeta?[Columns.Count];
        var builders = new PictureItemBuilder[Columns.Count];
        for (int i = 0; i < Columns.Count; i++)
        {
            int at = (position - 1) * Columns.Count + i;
            if (at >= _vm!.DisplayMetas.Count) break;
            (pictures[i], builders[i]) = (_vm.DisplayMetas[at], _vm.GetBuilder(at));
        }

        ((RowPictureItem)view).SetPictureMeta(pictures, builders);
    }

    /// <summary>A short list is as long as it takes to fold the bar.</summary>
    private void CalculateBottomHeight()
    {
        float folds = TodayPageConfig.TopHeight - _Global.SafeTop - TodayTop.Names;
        float length = TodayPageConfig.TopHeight + GetPictureRows() * RowPictureItem.GetSize() + _offsetBottom;
        _bottomHeight = MathF.Max(0, _Global.CanvasHeight + folds - length);
        if (_bottom != null) _bottom.Height = _bottomHeight;
        _lengths = new object();
    }
}
