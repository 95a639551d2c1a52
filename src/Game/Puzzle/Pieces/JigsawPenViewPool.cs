namespace QuietPieces.Game.Puzzle;

/// <summary>Views and shadows for the pieces that can be seen, and the list of those that have to be drawn anew.</summary>
public sealed class JigsawPenViewPool : ObjectPool<JigsawPenView>
{
    public const string Address = "Prefab/uGUI/Jigsaw/penCell";
    private const string ShadowAddress = "Prefab/uGUI/jigsaw/penShadow";
    private readonly Stack<JigsawPenShadow> _shadows = [];
    private List<JigsawPenView> _dirty = [];
    private List<JigsawPenView> _refreshing = [];
    private JigsawMetaMgr _mgr = null!;
    private SceneObject? _prefab;
    private SceneObject? _shadowPrefab;

    /// <summary>How much of a loose piece's rectangle can be touched.</summary>
    public float TouchSize { get; private set; } = 1;

    public void Init(JigsawMetaMgr mgr)
    {
        (_mgr, MaxSize) = (mgr, mgr.PieceCount);
        TouchSize = QelXMaster.GameConfigIntValue("jigsaw_touch_size", 100) / 100f;
    }

    public void Refresh(JigsawPenView view) => _dirty.Add(view);

    /// <summary>Late in every frame.</summary>
    public void RefreshAll()
    {
        if (_dirty.Count == 0) return;
        (_dirty, _refreshing) = (_refreshing, _dirty);
        foreach (var view in _refreshing)
        {
            if (view != null) view.Refresh();
        }

        _refreshing.Clear();
    }

    public JigsawPenShadow RentShadow(SceneObject parent, int id)
    {
        _shadowPrefab ??= StaticResourceLoader.Load<SceneObject>(ShadowAddress)!;
        while (_shadows.TryPop(out var spare))
        {
            if (spare == null) continue;
            spare.Owner.SetParent(parent);
            return Show(spare, id);
        }

        return Show(_shadowPrefab.Clone(parent).Get<JigsawPenShadow>()!, id);
    }

    public void BackShadow(JigsawPenShadow shadow)
    {
        if (shadow == null) return;
        shadow.Owner.Active = false;
        _shadows.Push(shadow);
    }

    public override void Clear()
    {
        base.Clear();
        while (_shadows.TryPop(out var shadow))
        {
            if (shadow != null) shadow.Owner.Destroy();
        }

        _dirty.Clear();
    }

    protected override JigsawPenView Factory()
    {
        _prefab ??= StaticResourceLoader.Load<SceneObject>(Address)!;
        var copy = _prefab.Clone(_mgr.Panel.GetViewParent());
        copy.Active = false;
        var view = copy.Get<JigsawPenView>()!;
        view.Init(_mgr);
        return view;
    }

    protected override void DestroyItem(JigsawPenView item)
    {
        if (item != null) item.Owner.Destroy();
    }

    private JigsawPenShadow Show(JigsawPenShadow shadow, int id)
    {
        shadow.BindPenView(_mgr, id);
        shadow.Owner.Active = true;
        return shadow;
    }
}
