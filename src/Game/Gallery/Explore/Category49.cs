namespace QuietPieces.Game.Gallery;

/// <summary>All themes as tiles, two below each other. On a page that is wide enough for all of them, there is one line.</summary>
public sealed class Category49 : ViewHolder, IGalleryStrip
{
    public const float Height = 1079;
    [Setting] public VHScrollRect _scroll = null!;
    private Category49Adapter _adapter = null!;

    public override float GetSize(object? meta) => Height - (2 - ((ThemesRowMeta)meta!).Lines) * Category49ViewHolder.Step;

    public override void DeActivate() => Owner.Active = false;

    public void SetParentScrollRect(ScrollRectFaster page)
    {
        _scroll.parentScroll = page;
        _adapter = _scroll.Transform.GetOrAddComponent<Category49Adapter>();
        this.Part<StripEdges>().Init(_scroll);
    }

    public void SetMold(ThemesRowMeta row)
    {
        if (!_adapter.Init(row)) return;
        Transform.SizeDelta = Transform.SizeDelta with { Y = GetSize(row) };
        _scroll.Transform.GetOrAddComponent<RecycleView>()
            .Init(_scroll, _adapter, Tokens.PageMargin, Tokens.PageMargin - Category49ViewHolder.Gap - (row.Step - Category49ViewHolder.Width));
    }

    private sealed class Category49Adapter : RecycleAdapter<ViewHolder>
    {
        private ThemesRowMeta? _row;

        /// <summary>Another row has other lengths.</summary>
        public override object? Lengths => _row;

        /// <summary>False if it shows this row already.</summary>
        public bool Init(ThemesRowMeta row)
        {
            if (row == _row) return false;
            _row = row;
            SetTempView(DEFAULT_VIEW_TYPE, StaticResourceLoader.Load<SceneObject>("Prefab/uGUI/Category/Category49/Category49Item")!);
            return true;
        }

        public override ViewHolder OnCreateView(SceneObject parent, int viewType) =>
            CanvasController.InstantiateGameObject(GetViewTemp(viewType), parent)!.Part<Category49ViewHolder>();

        public override void OnBindView(ViewHolder view, int position)
        {
            int first = position * _row!.Lines;
            ((Category49ViewHolder)view).SetMeta(_row.Themes[first], _row.Lines == 1 ? null : _row.Themes.ElementAtOrDefault(first + 1));
        }

        public override object? GetViewMeta(int position) => _row;

        public override int GetItemCount() => _row is null ? 0 : (_row.Themes.Count + _row.Lines - 1) / _row.Lines;
    }
}

/// <summary>Two themes, one below the other. The last place may be empty.</summary>
public sealed class Category49ViewHolder : ViewHolder
{
    public const float Width = 240, Gap = 24, Step = 412;
    [Setting] public CategoryTile[] _tiles = [];

    public override float GetSize(object? meta) => ((ThemesRowMeta)meta!).Step;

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
