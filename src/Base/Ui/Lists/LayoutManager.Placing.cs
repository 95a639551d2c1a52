namespace QuietPieces.Base.Ui;

/// <summary>
/// Which view shows which item. A view is shown, or hidden and still awake, ready to come back or to measure, or in the pool.
/// </summary>
public partial class LayoutManager
{
    private readonly List<ViewHolder> listShowItem = [];
    private readonly Dictionary<int, Queue<ViewHolder>> _cachedHolders = [];
    private readonly List<Queue<ViewHolder>> _queues = [];
    private readonly Dictionary<int, ViewHolder> _rulers = [];
    private RecycleItemPool _itemPool = null!;
    private float _viewStartPos;
    private float _viewEndPos;

    /// <summary>First and last of the shown items.</summary>
    protected int listStartInd { get; private set; }

    protected int listEndInd { get; private set; } = -1;

    /// <summary>Shows the items from this one on, until the window is full. Without a place the first one comes to the window's beginning.</summary>
    private void Layout(int position, Vector2 contentPosition, float offsetPosition, float? start = null)
    {
        if (ChecksLengths) CheckLengths();
        listShowItem.Clear();
        (listStartInd, listEndInd) = (position, position - 1);
        _viewStartPos = _viewEndPos = start ?? StartOf(position);
        int count = Adapter.GetItemCount();
        while (_viewEndPos - _viewStartPos < ViewSize + offsetPosition && listEndInd < count - 1) AddBehind();
        UpdateContentSize(listEndInd == count - 1 ? 0 : offsetPosition);
        if (contentPosition.LengthSquared() < 1e-10f)
        {
            float way = _viewStartPos - OffsetStart;
            contentPosition = ScrollHorizontal ? new Vector2(-way, 0) : new Vector2(0, way);
        }

        Content.AnchoredPosition = contentPosition;
        // The room before the first item is seen above this one, and there lies its neighbour.
        while (At < _viewStartPos && listStartInd > 0) AddBefore();
    }

    private void Relayout(int position, Vector2 contentPosition, float offsetPosition)
    {
        FillCachedHolders();
        Layout(position, contentPosition, offsetPosition);
        DisableCachedHolders();
    }

    /// <summary>Hides everything that is shown; a new layout takes it from there.</summary>
    private void FillCachedHolders()
    {
        foreach (var holder in listShowItem) PutBackCachedHolders(holder);
    }

    /// <summary>Fills what is still hidden with fresh data, and dismisses what has no item any more.</summary>
    private void DisableCachedHolders()
    {
        int count = Adapter.GetItemCount();
        // Filling a view may lead to new kinds of them.
        _queues.Clear();
        _queues.AddRange(_cachedHolders.Values);
        foreach (var queue in _queues)
        {
            for (int left = queue.Count; left > 0; left--)
            {
                var holder = queue.Dequeue();
                int position = holder.Position;
                if (holder.ShouldDisable() || position < 0 || position >= count || Adapter.GetItemViewType(position) != holder.ViewType)
                {
                    Dismiss(holder);
                    continue;
                }

                Bind(holder, position, ScrollHorizontal ? holder.LayoutLocalPos.X : holder.LayoutLocalPos.Y);
                holder.SetCanvasGroupAlpha(0);
                queue.Enqueue(holder);
            }
        }
    }

    /// <summary>The item to begin with, so that this one is seen and the window is full.</summary>
    protected int FindFirstItemPosition(int position)
    {
        int count = Adapter.GetItemCount();
        position = Math.Clamp(position, 0, Math.Max(0, count - 1));
        if (position == 0) return 0;
        float length = 0;
        for (int i = position; i < count; i++)
        {
            length += SizeOf(i);
            if (length >= ViewSize) return position;
        }

        length += _offsetEnd;
        while (position > 0 && length + SizeOf(position - 1) <= ViewSize) length += SizeOf(--position);
        return position;
    }

    private void AddNeighbours()
    {
        if (listEndInd < Adapter.GetItemCount() - 1)
        {
            AddBehind();
            UpdateContentSize(0);
        }

        if (listStartInd > 0) AddBefore();
    }

    protected void AddBehind()
    {
        var holder = FindViewHolder(++listEndInd, true);
        Bind(holder, listEndInd, ScrollHorizontal ? _viewEndPos : -_viewEndPos);
        listShowItem.Add(holder);
        _viewEndPos += SizeOf(holder);
    }

    protected void AddBefore()
    {
        var holder = FindViewHolder(--listStartInd, true);
        _viewStartPos -= holder.GetSize(Adapter.GetViewMeta(listStartInd));
        Bind(holder, listStartInd, ScrollHorizontal ? _viewStartPos : -_viewStartPos);
        listShowItem.Insert(0, holder);
    }

    /// <summary>The content is only as long as the items so far.</summary>
    private void UpdateContentSize(float offset)
    {
        var size = Content.SizeDelta;
        float length = _viewEndPos + _offsetEnd + offset;
        Content.SizeDelta = ScrollHorizontal ? size with { X = length } : size with { Y = length };
    }

    private float SizeOf(ViewHolder shown) => shown.GetSize(Adapter.GetViewMeta(shown.Position));

    private ViewHolder FindViewHolder(int position, bool toDisplay)
    {
        int viewType = Adapter.GetItemViewType(position);
        if (_cachedHolders.TryGetValue(viewType, out var queue) && queue.Count > 0)
        {
            if (!toDisplay) return queue.Peek();
            var cached = queue.Dequeue();
            cached.SetCanvasGroupAlpha(1);
            cached.OnCacheOut();
            return cached;
        }

        var holder = _itemPool.getItemByUIType(viewType);
        holder.ViewType = viewType;
        if (!toDisplay) PutBackCachedHolders(holder);
        return holder;
    }

    private void PutBackCachedHolders(ViewHolder item)
    {
        if (!_cachedHolders.TryGetValue(item.ViewType, out var queue)) queue = _cachedHolders[item.ViewType] = new Queue<ViewHolder>();
        queue.Enqueue(item);
        item.SetCanvasGroupAlpha(0);
        item.OnCacheIn();
    }

    private void Bind(ViewHolder holder, int index, float pos)
    {
        holder.BindIndex(pos, ScrollHorizontal, index);
        Adapter.OnBindView(holder, index);
    }

    /// <summary>Into the pool, and out of sight even if its kind stays awake there.</summary>
    private void Dismiss(ViewHolder holder)
    {
        _itemPool.disableItem(holder);
        if (holder.Enabled && holder.Owner.ActiveInScene) holder.HideView();
        else holder.SetCanvasGroupAlpha(0);
    }
}
