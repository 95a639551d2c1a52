namespace QuietPieces.Game.Home;

/// <summary>Every scene in its order, and a last card.</summary>
public sealed class SceneListAdapter : RecycleAdapter<ViewHolder>
{
    private readonly List<SceneListBaseMeta> _sceneMetas = [];

    public Action? onEnterScene;
    public Action<int>? onClick;
    public Action<SceneListItemState, int>? onClickPointItemState;
    public Func<bool>? isSceneSwitch;

    public void Init(ListItemModel model)
    {
        _sceneMetas.Clear();
        if (!DataManager.Instance.ConfigSwitch) return;
        _sceneMetas.AddRange(DataManager.Instance.SceneMetas.Select(scene => new SceneListItemMeta(scene, model)));
        _sceneMetas.Add(new SceneListComingSoonItemMeta(model));
    }

    public override int GetItemCount() => _sceneMetas.Count;

    public override int GetItemViewType(int position) => _sceneMetas[position].ViewType;

    public override ViewHolder OnCreateView(SceneObject parent, int viewType)
    {
        var (type, model) = Math.DivRem(viewType, 100);
        string path = SceneListTemplates.Folder + (type == (int)ListItemType.ListItem ? "SceneListItem_" : "SceneListComingSoonItem_") + model;
        return CanvasController.InstantiateGameObject(StaticResourceLoader.Load<SceneObject>(path), parent)!.Part<SceneListBaseItem>();
    }

    public override void OnBindView(ViewHolder view, int position)
    {
        if (view is not SceneListBaseItem cell) return;
        cell.SetMeta(_sceneMetas[position]).SetEnterSceneAction(onEnterScene).SetOnClickAction(onClick)
            .SetOnClickPointAction(onClickPointItemState).SetIsPowerPlaySwitch(isSceneSwitch);
    }

    /// <summary>The scene under repair comes to the middle.</summary>
    public void UpdatePos(ListItemModel model)
    {
        var layout = GetRecycleView().GetLayoutManager()!;
        if (layout.FindViewByPosition(0) is not { } first) return;
        int current = Math.Max(0, DataManager.Instance.GetSceneDataIndex(DataManager.Instance.GetCurrentScene()) - 1);
        float size = first.GetSize(null), offset = layout.OffsetStart, view = layout.ViewSize;
        float y = MathF.Abs(size * current + offset) - (view - offset) / 2;
        y = MathF.Max(0, MathF.Min(y, size * _sceneMetas.Count + offset - view));
        if (model == ListItemModel.Tab && current >= 2) y += size / 2;
        layout.ScrollToAnchoredPosition(new Vector2(0, y), false);
    }

    /// <summary>One for each row; null where the row can't be seen.</summary>
    public List<SceneListBaseItem?> GetSceneListItems() =>
        [.. Enumerable.Range(0, _sceneMetas.Count).Select(i => GetRecycleView().GetLayoutManager()!.FindViewByPosition(i) as SceneListBaseItem)];
}
