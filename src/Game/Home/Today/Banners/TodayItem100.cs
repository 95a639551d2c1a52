namespace QuietPieces.Game.Home;

/// <summary>The row with the carousel of cards.</summary>
public sealed partial class TodayItem100 : BaseTodayItem
{
    private const int BannerHeight = 394, HeightBelowThemes = 360;
    private const float PageCircleInterval = 20;
    private readonly List<Image> _pageCircles = [];
    private List<(CmsBannerRawMeta Row, string Picture)> _listOfMetas = [];
    private PageLayoutManager _pageLayoutManager = null!;
    private TodayItem100Adapter _adapter = null!;
    private VHScrollRect _horizontalScroll = null!;
    private CanvasGroup _progressCanvasGroup = null!;
    private RectTransform _currentPageCircle = null!;
    private Label _dataText = null!;
    private Tween? _fade;
    private int _newPage = -1;
    private bool _isBannerChanging;
    private bool _needRefreshData;

    /// <summary>Pages whose list has no row for it let the carousel show the date.</summary>
    public void ShowDate(bool show)
    {
        _dataText.Owner.Active = show;
        _dataText.Text = ShowTimeUtil.GetDateString();
    }

    /// <summary>What moves across the cards belongs to this list.</summary>
    public void SetParentScroll(ScrollRectFaster? scroll) => _horizontalScroll.parentScroll = scroll;

    /// <summary>Off: it turns only by hand.</summary>
    public void SetAutoScroll(bool on) => _pageLayoutManager.SetIsRecycleList(on && _listOfMetas.Count > 1);

    protected override void Init()
    {
        var view = Owner.Find("Scroll View")!;
        _horizontalScroll = view.Part<VHScrollRect>();
        SetParentScroll(Owner.Parent?.GetInParents<ScrollRectFaster>());
        _currentPageCircle = Owner.Find("Progress/CurrentPageCircle")!.Transform;
        _progressCanvasGroup = Owner.Part<CanvasGroup>("Progress");
        _dataText = Owner.Part<Label>("TextDate");
        _listOfMetas = GetCards();
        SetPageCircle(0);
        if (_listOfMetas.Count == 0) return;
        _adapter = Owner.Add<TodayItem100Adapter>();
        _adapter.Init(ItemSource);
        _pageLayoutManager = view.Add<PageLayoutManager>();
        _pageLayoutManager.PageSize = BannerTemplates.CardWidth;
        var list = view.Add<RecycleView>();
        list.SetLayoutManager(_pageLayoutManager);
        list.Init(_horizontalScroll, _adapter, 0, 0);
        BeginAtFirstCard();
        _pageLayoutManager.AddStartDragListener(StartDrag);
        _pageLayoutManager.AddEndDragListener(EndDrag);
        _pageLayoutManager.AddSettleDownListener(SettledDown);
        _pageLayoutManager.AddMovingListener(BannerMoving);
        _pageLayoutManager.AddMoveToNewCycleListener(MoveToNewCycle);
        TodayBannerController.Instance.AddDataChangeAction(DataChangedReceiver);
        RepeatAutoMoveBanner();
    }

    protected override int GetHeight(TodayItemMeta meta) =>
        MainPageStyle.Instance.IsBannerPosUnderTheTag ? HeightBelowThemes : BannerHeight + MainPageStyle.Instance.BannerPositionOffset;

    protected override void OnDestroy()
    {
        StopRepeatMovingBanner();
        TodayBannerController.Instance.RemoveDataChangeAction(DataChangedReceiver);
    }

    private static List<(CmsBannerRawMeta, string)> GetCards() =>
        TodayBannerController.Instance.GetValidBannerMetas().ConvertAll(static row => (row, row.PicItemBannerData.CurrentPicIdKey ?? ""));

    private void BeginAtFirstCard()
    {
        int n = _listOfMetas.Count;
        _pageLayoutManager.RefreshSet(n > 1, n, true);
        _pageLayoutManager.UseAutoMove(n > 1);
    }

    private void DataChangedReceiver(bool now)
    {
        _needRefreshData = true;
        if (now) DataChanged();
    }

    private void MoveToNewCycle()
    {
        if (_needRefreshData) DataChanged();
    }

    /// <summary>Whoever looks at a card keeps it, as long as the cards are the same.</summary>
    private void DataChanged()
    {
        _needRefreshData = false;
        var cards = GetCards();
        if (cards.Count == 0)
        {
            // The feed takes an empty row away.
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_UI, "no banner anymore", new() { ["count"] = "0" }, FatalLevel.Normal);
            return;
        }

        if (cards.SequenceEqual(_listOfMetas)) return;
        _listOfMetas = cards;
        _adapter.RefreshData();
        BeginAtFirstCard();
        _isBannerChanging = false;
        SetPageCircle(0);
        StopRepeatMovingBanner();
        RepeatAutoMoveBanner();
    }

    /// <summary>A dot for each card; spare ones stay clear.</summary>
    private void SetPageCircle(int current)
    {
        int n = _listOfMetas.Count;
        var template = Owner.Find("Progress/PageCircle")!;
        if (_pageCircles.Count == 0) _pageCircles.Add(template.Part<Image>());
        while (_pageCircles.Count < n) _pageCircles.Add(template.Clone(template.Parent).Part<Image>());
        for (int i = 0; i < _pageCircles.Count; i++)
        {
            _pageCircles[i].Color = Color.White.WithAlpha(i < n ? 0.5f : 0);
            _pageCircles[i].Transform.AnchoredPosition = new Vector2((i - (n - 1) / 2f) * PageCircleInterval, 0);
        }

        _currentPageCircle.Owner.SiblingIndex = int.MaxValue;
        _progressCanvasGroup.Transform.SetSizeDeltaX(n * PageCircleInterval + 24);
        // One card has nowhere to go.
        _progressCanvasGroup.Owner.Active = n > 1;
        MarkPage(current);
    }

    private void MarkPage(int page)
    {
        if (_listOfMetas.Count == 0) return;
        _currentPageCircle.AnchoredPosition = _pageCircles[page % _listOfMetas.Count].Transform.AnchoredPosition;
    }

    private void BannerMoving(int page, float part)
    {
        if (_newPage == page && _isBannerChanging) return;
        (_newPage, _isBannerChanging) = (page, true);
        float alpha = _adapter.CardAt(page).UiType == Today100ItemModel.UiTypeEnum.WithNewPicture ? 0 : 1;
        _fade?.Kill();
        _fade = _progressCanvasGroup.Alpha == alpha ? null : _progressCanvasGroup.FadeTo(alpha, 0.6f);
        MarkPage(page);
    }

    private void SettledDown(int page)
    {
        _isBannerChanging = false;
        MarkPage(page);
        RepeatAutoMoveBanner();
    }
}
