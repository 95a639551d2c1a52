namespace QuietPieces.Base.Ui;

/// <summary>
/// A long list of mixed items that keeps views only for those near its window. Stands on the scroll view's object, whose child
/// "Viewport/Content" it fills.
/// </summary>
public sealed class RecycleView : Component
{
    private ScrollRectFaster _scroll = null!;
    private RecycleAdapter<ViewHolder> _recycleAdapter = null!;
    private LayoutManager? _layoutManager;

    public RecycleItemPool? ItemPool { get; private set; }

    /// <summary>Call it again to build the list anew.</summary>
    public void Init(ScrollRectFaster scrollRect, RecycleAdapter<ViewHolder> recycleAdapter, float offsetStart, float offsetEnd)
    {
        (_scroll, _recycleAdapter) = (scrollRect, recycleAdapter);
        recycleAdapter.SetRecycleView(this);
        var content = Owner.Find("Viewport/Content")!.Transform;
        if (ItemPool == null) ItemPool = Owner.Add<RecycleItemPool>();
        ItemPool.init(recycleAdapter, content);
        if (_layoutManager == null) _layoutManager = Owner.Add<LayoutManager>();
        _layoutManager.SetOffset(offsetStart, offsetEnd);
        _layoutManager.Init(_scroll, _recycleAdapter, content, ItemPool);
    }

    /// <summary>Another way to lay out; set before <see cref="Init"/>.</summary>
    public void SetLayoutManager(LayoutManager layoutManager) => _layoutManager = layoutManager;

    public LayoutManager? GetLayoutManager() => _layoutManager;

    public void ScrollToIndex(int index, bool needStopSpeed) => _layoutManager!.ScrollToPosition(index, true, needStopSpeed);

    public void ReSetToTop(bool needStopSpeed) => ScrollToIndex(0, needStopSpeed);
}
