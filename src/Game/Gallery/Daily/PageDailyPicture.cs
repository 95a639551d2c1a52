namespace QuietPieces.Game.Gallery;

/// <summary>The tab with a picture for every day.</summary>
public sealed class PageDailyPicture : TabPageBase
{
    [Setting] public ScrollRectFaster? scrollRect;
    private RectTransform? content;
    private DailyPuzzleAdapter? _adapter;

    /// <summary>Its own: a click on the chosen tab leaves this list where it is.</summary>
    private RecycleView? _recycleView;

    public override ScrollRectFaster? GetScrollRectFaster() => scrollRect;

    public override PageSourceType GetPageSourceType() => PageSourceType.DailyPuzzle;

    public override IconSlidData? GetIconSlidData() => scrollRect is { } scroll ? new IconSlidData(scroll, scroll.Content) : null;

    /// <summary>Most players never come here, so the page is built when it is first seen.</summary>
    protected override void OnEnable()
    {
        if (_adapter is not null || _recycleView is not null) return;
        scrollRect ??= this.Part<ScrollRectFaster>("ScrollV");
        content = scrollRect.Content;
        _adapter = Owner.Add<DailyPuzzleAdapter>();
        _recycleView = scrollRect.Owner.Add<RecycleView>();
        InitUI();
        _adapter.Init(content);
        _recycleView.Init(scrollRect, _adapter, _Global.SafeTop + DailyTemplates.ListTop, DailyTemplates.ListEnd);
    }

    private void InitUI()
    {
        this.Part<RectTransform>("TitleBg").SizeDelta += new Vector2(0, _Global.SafeTop);
        this.Part<RectTransform>("TitleText").AnchoredPosition -= new Vector2(0, _Global.SafeTop);
    }
}
