namespace QuietPieces.Base.Spare;

/// <summary>A list of equal rows with just enough of them to cover the window. A row that leaves at one end comes back at the other.</summary>
public abstract class InfiniteScroll : Component
{
    private const float rise_time = 0.12f;
    private readonly List<SceneObject> listItem = [];
    private ScrollRectFaster scrollRect = null!;
    private RectTransform content = null!;
    private BtnBackToTop? btnToTop;
    private Action<int, SceneObject>? setLayerInfo;
    private float _layer;
    private float _offset;
    private float _padding;
    private float _last;
    private int allItemCount;
    private int indexBase;

    protected abstract bool IsVertical { get; }

    private float At => IsVertical ? content.AnchoredPosition.Y : -content.AnchoredPosition.X;

    /// <summary>Begins with the row layerInd. setInfo fills a row with the data of an index.</summary>
    public void Init(int allItemCount, float layerSize, Action<int, SceneObject>? setInfo, SceneObject? pre, int layerInd, float offset, float padding)
    {
        if (scrollRect != null) scrollRect.ValueChanged -= OnValueChanged;
        scrollRect = Owner.Get<ScrollRectFaster>()!;
        (scrollRect.DecelerationRate, scrollRect.scroll_velocity_multi) = (_Global.list_scroll_speed, _Global.scroll_velocity_multi);
        content = Owner.Find("Viewport/Content")!.Transform;
        (_layer, _offset, _padding, setLayerInfo) = (layerSize, offset, padding, setInfo);
        btnToTop = Owner.Find("BtnToTop")?.Get<BtnBackToTop>();
        if (btnToTop != null)
        {
            btnToTop.Show(false);
            MgrInput.Get(btnToTop.Owner).onClick = _ =>
            {
                var page = new Dictionary<string, object?>();
                QelAppLogUtil.PageInfo(page);
                QelAppLogUtil.LogAppAction("backtotop_click", QelAppLogUtil.PLATFORM_ES, page);
                ResetContentPos();
            };
        }

        if (setInfo is null) return;
        MakeRows(pre ?? StaticResourceLoader.Load<SceneObject>("Prefab/uGUI/Common/TempleV")!);
        scrollRect.ValueChanged += OnValueChanged;
        setItemCount(allItemCount);
        SetContentPos(layerInd, animation: false);
    }

    public void setItemCount(int count)
    {
        allItemCount = count;
        float length = _layer * count + _offset + _padding;
        content.SizeDelta = IsVertical ? content.SizeDelta with { Y = length } : content.SizeDelta with { X = length };
        indexBase = FirstRow();
        refreshData();
    }

    /// <summary>After some rows have gone.</summary>
    public void DeleteItemCount(int count) => setItemCount(count);

    /// <summary>Places and fills every row that has data.</summary>
    public void refreshData()
    {
        for (int i = 0; i < listItem.Count; i++) Bind(listItem[i], indexBase + i);
    }

    public void ResetContentPos()
    {
        scrollRect.StopMovement();
        content.AnchoredPosition = Vector2.Zero;
        setItemCount(allItemCount);
    }

    public void SetContentPos(int layerInd, bool animation) => SetContentPos(_layer * layerInd, animation);

    public void SetContentPos(float pos, bool animation)
    {
        var place = IsVertical ? new Vector2(0, pos) : new Vector2(-pos, 0);
        Tween.Kill(content);
        if (animation)
        {
            // The list would pull back while it is moved.
            var movement = scrollRect.Movement;
            scrollRect.Movement = MovementKind.Free;
            content.MoveTo(place, rise_time).Ease(Ease.Linear).Unscaled().OnKill(() => scrollRect.Movement = movement);
            return;
        }

        content.AnchoredPosition = place;
        Follow();
    }

    /// <summary>Two fingers pinch; they never scroll.</summary>
    protected override void OnFrame()
    {
        if (scrollRect == null) return;
        bool free = Input.Touches < 2;
        (scrollRect.Vertical, scrollRect.Horizontal) = (free && IsVertical, free && !IsVertical);
    }

    protected override void OnDestroy()
    {
        if (scrollRect != null) scrollRect.ValueChanged -= OnValueChanged;
    }

    private void MakeRows(SceneObject item)
    {
        foreach (var old in listItem) old.Destroy();
        listItem.Clear();
        var window = Owner.Find("Viewport")!.Transform.Rect;
        int rows = (int)MathF.Ceiling((IsVertical ? window.Height : window.Width) / _layer) + 1;
        for (int i = 0; i < rows; i++)
        {
            var row = item.Clone(content.Owner);
            row.Name = item.Name + i;
            listItem.Add(row);
        }
    }

    private void OnValueChanged(Vector2 _)
    {
        Follow();
        float at = At;
        if (btnToTop != null)
        {
            bool back = at > BackToTop.Deep && at < _last;
            if (!back) btnToTop.Show(false);
            else if (BackToTop.IsDriven) btnToTop.Show(true);
        }

        _last = at;
    }

    private int FirstRow() => Math.Clamp((int)MathF.Floor((At - _offset) / _layer), 0, Math.Max(0, allItemCount - listItem.Count));

    private void Follow()
    {
        int first = FirstRow();
        if (Math.Abs(first - indexBase) >= listItem.Count)
        {
            indexBase = first;
            refreshData();
            return;
        }

        while (indexBase != first)
        {
            bool on = indexBase < first;
            int from = on ? 0 : listItem.Count - 1;
            var row = listItem[from];
            listItem.RemoveAt(from);
            listItem.Insert(on ? listItem.Count : 0, row);
            indexBase += on ? 1 : -1;
            Bind(row, on ? indexBase + listItem.Count - 1 : indexBase);
        }
    }

    private void Bind(SceneObject row, int index)
    {
        row.Active = index < allItemCount;
        if (!row.Active) return;
        float place = _layer * index + _offset;
        row.Transform.AnchoredPosition = IsVertical ? new Vector2(0, -place) : new Vector2(place, 0);
        setLayerInfo!(index, row);
    }
}

public sealed class InfiniteScrollV : InfiniteScroll
{
    protected override bool IsVertical => true;

    [Asset("Prefab/uGUI/Common/TempleV")]
    [Asset("Prefab/uGUI_Pad/Common/TempleV")]
    private static SceneObject TempleV() => new SceneObject("TempleV").At(Anchor.Top);
}

public sealed class InfiniteScrollH : InfiniteScroll
{
    protected override bool IsVertical => false;
}
