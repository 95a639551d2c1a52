namespace QuietPieces.Game.Gallery;

/// <summary>All themes as tiles, two below each other.</summary>
public sealed class Category49 : ViewHolder, IGalleryStrip
{
    public const float Height = 1079;
    [Setting] public VHScrollRect _scroll = null!;

    public override float GetSize(object? meta) => Height;

    public override void DeActivate() => Owner.Active = false;

    public void SetParentScrollRect(ScrollRectFaster page)
    {
        _scroll.parentScroll = page;
        var adapter = _scroll.Transform.GetOrAddComponent<Category49Adapter>();
        adapter.Init();
        var list = _scroll.Transform.GetOrAddComponent<RecycleView>();
        list.Init(_scroll, adapter, Tokens.PageMargin, Tokens.PageMargin - Category49ViewHolder.Gap);
        this.Part<StripEdges>().Init(_scroll);
    }

    private sealed class Category49Adapter : RecycleAdapter<ViewHolder>
    {
        private List<CmsCategoryRawMeta?> _categoryMetas = [];

        public void Init()
        {
            _categoryMetas = [.. CategoryPicsMgr.Instance.GetGalleryCategoryRawMetas()];
            if (_categoryMetas.Count % 2 == 1) _categoryMetas.Add(null);
            SetTempView(DEFAULT_VIEW_TYPE, StaticResourceLoader.Load<SceneObject>("Prefab/uGUI/Category/Category49/Category49Item")!);
        }

        public override ViewHolder OnCreateView(SceneObject parent, int viewType) =>
            CanvasController.InstantiateGameObject(GetViewTemp(viewType), parent)!.Part<Category49ViewHolder>();

        public override void OnBindView(ViewHolder view, int position) =>
            ((Category49ViewHolder)view).SetMeta(_categoryMetas[2 * position], _categoryMetas[2 * position + 1]);

        /// <summary>All tiles are equal.</summary>
        public override object? Lengths => this;

        public override int GetItemCount() => _categoryMetas.Count / 2;
    }
}

/// <summary>Two themes, one below the other. The last place may be empty.</summary>
public sealed class Category49ViewHolder : ViewHolder
{
    public const float Width = 240, Gap = 24;
    [Setting] public CategoryTile[] _tiles = [];

    public override float GetSize(object? meta) => Width;

    public void SetMeta(CmsCategoryRawMeta? meta0, CmsCategoryRawMeta? meta1)
    {
        _tiles[0].Show(meta0);
        _tiles[1].Show(meta1);
    }
}

/// <summary>A theme's picture and name. A click opens its page.</summary>
public sealed class CategoryTile : Component
{
    [Setting] public CacheImage _icon = null!;
    [Setting] public Label _name = null!;
    private CmsCategoryRawMeta? _category;

    /// <summary>Told of a click, before the page opens.</summary>
    public Action<CmsCategoryRawMeta>? Clicked { get; set; }

    /// <summary>Null makes it invisible, and nothing to click on.</summary>
    public void Show(CmsCategoryRawMeta? category)
    {
        _category = category;
        var group = Transform.GetOrAddComponent<CanvasGroup>();
        (group.Alpha, group.TakesTouches) = category is null ? (0, false) : (1, true);
        if (category is null) return;
        _name.Text = category.GetName();
        _icon.SetNewInfo(
            category.GetIconUrl() ?? "", category.GetIconLocalPath(), loadingArgs: CacheImageDefaultLoadingArgs.Category49,
            cacheImageDisplayArgs: CacheImageDisplayArgs.GalleryTile);
    }

    protected override void OnFirstFrame()
    {
        Transform.GetOrAddComponent<TodayTouchZoom>();
        var input = MgrInput.Get(Owner);
        input.GrowsBelowPointer(_icon.Transform);
        input.onClick = _ => Open();
    }

    private void Open()
    {
        if (_category is null) return;
        AudioManager.Instance.PlayWithKey("zun_button_click_audio");
        Clicked?.Invoke(_category);
        CategoryActions.JumpToCategoryDetail(_category, null);
    }
}
