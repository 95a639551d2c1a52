namespace QuietPieces.Game.Home;

/// <summary>What styles 2 to 4 have in common: a page for each theme, side by side, below a row of their names.</summary>
public abstract class TodayPagerPage : AbstractTodayPage, TodayPageTagActions, ITodayViewPager
{
    [Setting] public TodayPageScrollView _scroll = null!;
    [Setting] public RectTransform _content = null!;
    [Setting] public RectTransform _viewPort = null!;
    private bool _hasPager;

    protected List<TodayTagVm> Tags { get; private set; } = [];

    /// <summary>Themes may begin some pictures behind those of the last run.</summary>
    protected virtual bool ContinuesLastRun => false;

    public override ScrollRectFaster? GetScrollRectFaster() => _scroll;

    public int GetPageCount() => Tags.Count;

    public void OnPageBindIndex(BaseToday page, int index)
    {
        if (index >= 0 && index < Tags.Count) page.UpdatePageVm(Tags[index]);
    }

    public virtual void OnPageSelected(BaseToday page, int newIndex, TodayPageScrollView.PageSelectedMethod method)
    {
        if (newIndex < 0 || newIndex >= Tags.Count) return;
        var tag = Tags[newIndex];
        tag.OnPageSelected(true);
        page.UpdatePageVm(tag);
        if (!NeedsReport(tag)) return;
        const string shown = "tag_content_show";
        string name = tag.Meta.Name;
        QelAppLogUtil.LogAppActionOneDay(shown, QelAppLogUtil.PLATFORM_ES, $"{shown}_{name}", "tag_name", name, "jump_type", $"{method}");
    }

    public void OnPageUnSelected(BaseToday page, int oldIndex)
    {
        if (oldIndex >= 0 && oldIndex < Tags.Count) Tags[oldIndex].OnPageSelected(false);
        page.OnPageUnSelected();
    }

    public abstract BaseToday CreateView();

    public void OnTagSelected(TodayTagVm tag)
    {
        AudioManager.Instance.PlayWithKey("zun_tab_click_audio");
        _scroll.MoveToPage(tag.DisplayIndex, TodayPageScrollView.PageSelectedMethod.TagClick);
    }

    protected override void Init()
    {
        base.Init();
        TodayDataMgr.Instance.AddDataChangeHandler(OnDataChanged);
        QelLifecycleManager.Instance.AddApplicationToBackgroundOnCurrentThreadAction(Save);
        Begin(ContinuesLastRun);
    }

    protected override void OnDestroy() => TodayDataMgr.Instance.RemoveDataChangeHandler(OnDataChanged);

    protected virtual bool NeedsReport(TodayTagVm tag) => true;

    /// <summary>The themes are there, or others than before.</summary>
    protected virtual void Prepare(List<TodayTagVm> tags, bool isFirst) { }

    protected abstract void BuildBar(List<TodayTagVm> tags);

    protected abstract void ChangeBar(List<TodayTagVm> tags, TodayTagVm selected);

    private void Begin(bool isFirst)
    {
        Tags = TodayTagCreator.CreateTagVh(this, isFirst, Tags);
        // Without a picture there is nothing to choose. The page fills itself when there are some.
        Owner.Find("Top")!.Active = Tags.Count > 0;
        if (Tags.Count == 0) return;
        _hasPager = true;
        Prepare(Tags, isFirst);
        Tags[0].OnPageSelected(true);
        BuildBar(Tags);
        _scroll.Init(this);
    }

    private void OnDataChanged(TodayViewModel model)
    {
        if (!_hasPager)
        {
            Begin(isFirst: false);
            return;
        }

        var before = Tags.Find(static tag => tag.Selected);
        var tags = TodayTagCreator.CreateTagVh(this, false, Tags);
        // What is shown stays until there is something else to show.
        if (tags.Count == 0) return;
        Tags = tags;
        Prepare(tags, isFirst: false);
        var selected = tags.Find(tag => tag.Meta.TagId == before?.Meta.TagId) ?? tags[0];
        selected.OnPageSelected(true);
        ChangeBar(tags, selected);
        _scroll.UpdateCurrentPage(selected.DisplayIndex);
    }

    private void Save(bool paused)
    {
        foreach (var tag in Tags) tag.SaveSP();
    }
}
