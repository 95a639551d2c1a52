namespace QuietPieces.Story;

/// <summary>
/// All that is drawn together with one item, from back to front: glow, what lies low, the broken and the whole item, what stands high.
/// </summary>
public sealed class ItemOrder(int itemId) : IComparable<ItemOrder>
{
    public int ItemId { get; } = itemId;

    /// <summary>From back to front among the items.</summary>
    public int Order { get; set; }

    /// <summary>The object that holds them once they are grouped.</summary>
    public RectTransform? CacheTransform { get; private set; }

    public SceneObject? Highlight { get; set; }

    public List<SceneObject> ItemSpineBlow { get; } = new(1);

    public HashSet<SceneObject> ItemBefore { get; } = new(2);

    public HashSet<SceneObject> ItemAfter { get; } = new(2);

    public List<SceneObject> ItemSpineFloat { get; } = new(1);

    public void AddItem(ItemViewMeta item) => (item.IsBottomItem ? ItemSpineBlow : ItemSpineFloat).Add(item.TargetObject);

    public void OrderToParent(RectTransform gTransform)
    {
        CacheTransform = gTransform;
        if (Highlight is { } glow) Move(glow);
        foreach (var one in ItemSpineBlow) Move(one);
        foreach (var one in ItemBefore) Move(one);
        foreach (var one in ItemAfter) Move(one);
        foreach (var one in ItemSpineFloat) Move(one);

        // The group lies exactly as the picture does, so what hung there keeps its place to the last bit.
        void Move(SceneObject one) => one.SetParent(gTransform.Owner, keepPlace: one.Parent != gTransform.Owner.Parent);
    }

    public int CompareTo(ItemOrder? other) => other is null ? 1 : Order.CompareTo(other.Order);
}
