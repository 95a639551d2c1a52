namespace QuietPieces.Game.Gallery;

/// <summary>All themes as tiles.</summary>
public sealed class CategoryListSlide : BaseUI
{
    private const float BarHeight = 160;

    public override PageSourceType GetPageName() => PageSourceType.CategoryList;

    public override TransitionStyle GetTransitionStyle() => new(true, true, false);

    public override AnimationParams[] GetTransitionAnimationParams(AnimationParams enter, AnimationParams exit) =>
        [AnimationParams.DefaultTransitionAni(), AnimationParams.DefaultTransitionAni()];

    protected override string GetPrefabPath() => "Prefab/uGUI/CategoryListSlide/CategoryListSlide";

    protected override bool initUI()
    {
        var top = panel.Find("Top")!.Transform;
        top.SizeDelta = top.SizeDelta with { Y = _Global.SafeTop + BarHeight };
        var view = panel.Find("Scroll View")!;
        var scroll = view.Part<ScrollRectFaster>();
        var adapter = view.Transform.GetOrAddComponent<CategoryListSlideAdapter>();
        adapter.Init();
        var list = view.Transform.GetOrAddComponent<RecycleView>();
        list.Init(scroll, adapter, _Global.SafeTop + 216, _Global.SafeBottom + 56);
        panel.Part<RecycleBtnToTop>("RecycleBtnToTop").Init(scroll, list, scroll.Content, 35, 0);
        var back = panel.Find("BtnBack")!;
        back.Transform.AnchoredPosition = _Global.IsPad ? new Vector2(60, -29) : new Vector2(29, -_Global.SafeTop - 29);
        MgrInput.Get(back).onClick = _ => MgrUI.instance.Pop(this, null);
        QelAppLogUtil.LogAppAction("category_childpage_show", QelAppLogUtil.PLATFORM_ES);
        return base.initUI();
    }

    private sealed class CategoryListSlideAdapter : RecycleAdapter<ViewHolder>
    {
        private List<CmsCategoryRawMeta> _categoryMetas = [];

        public void Init()
        {
            _categoryMetas = CategoryPicsMgr.Instance.GetGalleryCategoryRawMetas();
            string folder = _Global.IsPad ? "uGUI_Pad" : "uGUI";
            SetTempView(DEFAULT_VIEW_TYPE,
                StaticResourceLoader.Load<SceneObject>($"Prefab/{folder}/CategoryListSlide/CategoryListSlideItem")!);
        }

        public override ViewHolder OnCreateView(SceneObject parent, int viewType) =>
            CanvasController.InstantiateGameObject(GetViewTemp(viewType), parent)!.Part<CategoryListSlideViewHolder>();

        public override void OnBindView(ViewHolder view, int position) =>
            ((CategoryListSlideViewHolder)view)
                .SetMeta([.. _categoryMetas.Skip(position * CategoryListSlideViewHolder.Series).Take(CategoryListSlideViewHolder.Series)]);

        /// <summary>All rows are equal.</summary>
        public override object? Lengths => this;

        public override int GetItemCount() =>
            (_categoryMetas.Count + CategoryListSlideViewHolder.Series - 1) / CategoryListSlideViewHolder.Series;
    }
}

/// <summary>Tiles side by side. The last row may have empty places.</summary>
public sealed class CategoryListSlideViewHolder : ViewHolder
{
    public const float Height = 399;
    [Setting] public CategoryTile[] raw = [];

    public static int Series => _Global.IsPad ? 6 : 4;

    public override float GetSize(object? meta) => Height;

    public void SetMeta(CmsCategoryRawMeta[] categories)
    {
        for (int i = 0; i < raw.Length; i++) raw[i].Show(categories.ElementAtOrDefault(i));
    }

    protected override void OnAwake()
    {
        foreach (var tile in raw)
        {
            tile.Clicked = static category =>
                QelAppLogUtil.LogAppAction("category_childpage_category_click", QelAppLogUtil.PLATFORM_ES, "category_name",
                    $"{category.Id}");
        }
    }
}
