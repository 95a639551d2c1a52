namespace QuietPieces.Game.Home;

/// <summary>A wall of thumbnails for each theme, below a bar with the cards and the names, which folds up to the names.</summary>
public sealed class TodayPage2 : TodayPagerPage
{
    public const string Page = "Prefab/uGUI/today/TodayPage2/TodayCategory";
    [Setting] public TodayTop _todayTop = null!;
    [Setting] public RectTransform _mask = null!;
    [Setting] public RecycleBtnToTop recycleBtnToTop = null!;
    private bool _hasButton;

    public override IconSlidData? GetIconSlidData() =>
        GetCurrentPage() is { } page ? new IconSlidData(page.GetScroll(), page.GetContent()) : null;

    public TodayPageNewCategory? GetCurrentPage() => _scroll.GetCurrentPage() as TodayPageNewCategory;

    public override void ResetToTop()
    {
        if (GetCurrentPage()?.RecycleView is not { } list) return;
        list.ReSetToTop(true);
        GlobalReport.OnBackToTopClick(false);
    }

    public override BaseToday CreateView()
    {
        var template = StaticResourceLoader.Load<SceneObject>(Page);
        var page = CanvasController.InstantiateGameObject(template, _content.Owner)!.Get<TodayPageNewCategory>()!;
        page.Init(_scroll, _todayTop.Transform);
        return page;
    }

    public override void OnPageSelected(BaseToday page, int newIndex, TodayPageScrollView.PageSelectedMethod method)
    {
        base.OnPageSelected(page, newIndex, method);
        var category = (TodayPageNewCategory)page;
        _todayTop.ChangeScroll(category.GetContent(), category.GetScroll());
        _todayTop.SetFollows(_scroll.GetFollows());
        if (_hasButton) recycleBtnToTop.BindScrollView(category.GetScroll(), category.RecycleView, category.GetContent());
        else recycleBtnToTop.Init(category.GetScroll(), category.RecycleView, category.GetContent(), TopButtonPlace, TopButtonComesFrom);
        _hasButton = true;
    }

    /// <summary>What is seen of the lists begins right below the bar.</summary>
    public void UpdateMaskPos(float topY)
    {
        float top = TodayPageConfig.TopHeight - topY;
        _mask.OffsetMax = _mask.OffsetMax with { Y = -top };
        _viewPort.AnchoredPosition = new Vector2(0, top);
    }

    protected override void Prepare(List<TodayTagVm> tags, bool isFirst) => _todayTop.CalculateTagsWidth(tags);

    protected override void BuildBar(List<TodayTagVm> tags)
    {
        _todayTop.Init(this, tags);
        UpdateMaskPos(0);
    }

    protected override void ChangeBar(List<TodayTagVm> tags, TodayTagVm selected) => _todayTop.OnDataChanged(tags, selected);
}
