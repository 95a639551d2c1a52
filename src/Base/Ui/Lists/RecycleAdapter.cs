namespace QuietPieces.Base.Ui;

/// <summary>What a long list shows: how many items, of which kinds, and how their views are made and filled.</summary>
public abstract class RecycleAdapter<T> : Component where T : ViewHolder
{
    public const int DEFAULT_VIEW_TYPE = -1;
    private readonly Dictionary<int, SceneObject> _copyTempViews = [];
    private RecycleView _recycleView = null!;

    /// <summary>
    /// While this is the same object, every item keeps its length, and a long list needn't measure them again. Null where lengths may change.
    /// A list that is changed in place isn't another object: give it a new one.
    /// </summary>
    public virtual object? Lengths => null;

    /// <summary>A new view of this kind below the parent. The list sees to the rest of its life.</summary>
    public abstract T OnCreateView(SceneObject parent, int viewType);

    public abstract void OnBindView(T view, int position);

    public abstract int GetItemCount();

    /// <summary>What <see cref="ViewHolder.GetSize"/> gets to see of an item.</summary>
    public virtual object? GetViewMeta(int position) => null;

    public virtual int GetItemViewType(int position) => DEFAULT_VIEW_TYPE;

    public virtual int GetItemSortIndex(int position) => position;

    /// <summary>
    /// How many pictures stand above this item, with so many of them side by side. An adapter that says so has a list that is laid out anew when
    /// <see cref="Columns"/> change, and its uppermost picture stays in sight.
    /// </summary>
    public virtual int? PicturesAbove(int position, int columns) => null;

    /// <summary>There are other <see cref="Columns"/>: an adapter that keeps rows groups them anew. There is nothing to fetch.</summary>
    public virtual void Regroup() { }

    public void SetRecycleView(RecycleView recycleView) => _recycleView = recycleView;

    public RecycleView GetRecycleView() => _recycleView;

    public void SetTempView(int uiType, SceneObject temp) => _copyTempViews[uiType] = temp;

    public SceneObject GetViewTemp(int uiType) => _copyTempViews[uiType];
}
