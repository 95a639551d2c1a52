namespace QuietPieces.Base.Ui;

/// <summary>Views that show nothing at present, by their kind.</summary>
public sealed class RecycleItemPool : Component
{
    private readonly Dictionary<int, List<ViewHolder>> dicPool = [];
    private RecycleAdapter<ViewHolder> _recycleAdapter = null!;
    private RectTransform _content = null!;

    public void init(RecycleAdapter<ViewHolder> recycleAdapter, RectTransform content) => (_recycleAdapter, _content) = (recycleAdapter, content);

    public ViewHolder getItemByUIType(int uiType)
    {
        var list = ListOf(uiType);
        if (list.Count == 0) addItemToPool(uiType);
        var holder = list[^1];
        list.RemoveAt(list.Count - 1);
        holder.OnRent();
        return holder;
    }

    public void addItemToPool(int uiType) => ListOf(uiType).Add(_recycleAdapter.OnCreateView(_content.Owner, uiType));

    public void disableItem(ViewHolder item)
    {
        item.DeActivate();
        if (item.ShouldDisable()) item.Owner.Active = false;
        ListOf(item.ViewType).Add(item);
    }

    public void DisablePoolItem()
    {
        foreach (var list in dicPool.Values)
        {
            foreach (var item in list) item.DeActivate();
        }
    }

    protected override void OnDisable() => DisablePoolItem();

    private List<ViewHolder> ListOf(int uiType) => dicPool.TryGetValue(uiType, out var list) ? list : dicPool[uiType] = [];
}
