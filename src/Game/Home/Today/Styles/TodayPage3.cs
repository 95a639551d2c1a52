namespace QuietPieces.Game.Home;

/// <summary>One large picture a page, below the themes: their names in style 4, their pictures in style 3.</summary>
public sealed class TodayPage3 : TodayPagerPage
{
    public const string Page = "Prefab/uGUI/today/TodayPage3/TodayPageOne";
    [Setting] public BaseTodayScrollTag _topTag = null!;

    protected override bool ContinuesLastRun => true;

    public override IconSlidData? GetIconSlidData() =>
        GetCurrentPage() is { } page ? new IconSlidData(page.GetScroll(), page.GetContent()) : null;

    public TodayVerticalViewPager? GetCurrentPage() => _scroll.GetCurrentPage() as TodayVerticalViewPager;

    /// <summary>Each theme stays at its picture.</summary>
    public override void ResetToTop() { }

    public override BaseToday CreateView()
    {
        var page = StaticResourceLoader.Load<SceneObject>(Page)!.Clone(_content.Owner).Get<TodayVerticalViewPager>()!;
        page.Init(_scroll, (Today3Config)TodayPageConfig.Config);
        return page;
    }

    /// <summary>Once for each theme.</summary>
    protected override bool NeedsReport(TodayTagVm tag)
    {
        bool first = !tag.TodayHadLogShow;
        tag.TodayHadLogShow = true;
        return first;
    }

    /// <summary>A new day, and new picks, begin with the first picture.</summary>
    protected override void Prepare(List<TodayTagVm> tags, bool isFirst)
    {
        if (!isFirst || QelFAppInfo.IsAppFirstFocusToday()) tags[0].SetScrollIndex(0);
    }

    protected override void BuildBar(List<TodayTagVm> tags) => _topTag.Init(tags);

    protected override void ChangeBar(List<TodayTagVm> tags, TodayTagVm selected) => _topTag.OnDataChanged(tags, selected);
}
