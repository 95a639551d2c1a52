namespace QuietPieces.Game.Gallery;

/// <summary>The calendar as a list: today's card, and below it every month with its header and its days.</summary>
public sealed class DailyPuzzleAdapter : RecycleAdapter<ViewHolder>
{
    private readonly Dictionary<string, DailyPuzzleDateMeta> _dateDictionary = [];
    private List<DailyPuzzleBaseMeta> _metaList = [];
    private DailyPuzzleTodayMeta? _todayMeta;
    private RectTransform _content = null!;

    private static DailyPuzzleModelControl Model => DailyPuzzleModelControl.Instance;

    public void Init(RectTransform content)
    {
        if (!Model.Switch) return;
        _content = content;
        InitDateDictionary();
        UpdateMetaList();
        Model.OnDateStateChanged += OnDateStateChanged;
        Model.OnDateChanged += OnDateChanged;
    }

    public override ViewHolder OnCreateView(SceneObject parent, int viewType)
    {
        var template = (DailyPuzzleUiType)viewType switch
        {
            DailyPuzzleUiType.TodayBanner => DailyPuzzleTodayMeta.FindPrefab(),
            DailyPuzzleUiType.DateColumn => DailyPuzzleDateMeta.FindPrefab(),
            _ => DailyPuzzleMeta.FindPrefab(),
        };
        var item = CanvasController.InstantiateGameObject(template, parent)!.Part<DailyPuzzleBaseItem>();
        if (item is DailyPictureBanner banner) banner.SetParentScrollRect(GetRecycleView().Part<ScrollRectFaster>());
        return item;
    }

    public override void OnBindView(ViewHolder view, int position) => ((DailyPuzzleBaseItem)view).SetMeta(_metaList[position]);

    /// <summary>A list that changed is another one.</summary>
    public override object? Lengths => _metaList;

    public override int GetItemCount() => _metaList.Count;

    public override int GetItemViewType(int position) => (int)_metaList[position].UiType;

    public override int? PicturesAbove(int position, int columns) =>
        _metaList.Take(position).OfType<DailyPuzzleMeta>().Sum(static row => row.DailyPicMetas.Count(static day => day is not null));

    public override void Regroup() => UpdateMetaList();

    protected override void OnDestroy() => Release();

    private void Release()
    {
        if (!Model.Switch) return;
        Model.OnDateStateChanged -= OnDateStateChanged;
        Model.OnDateChanged -= OnDateChanged;
        (_metaList, _todayMeta) = ([], null);
        _dateDictionary.Clear();
    }

    /// <summary>All unfolded.</summary>
    private void InitDateDictionary()
    {
        _dateDictionary.Clear();
        foreach (var (month, days) in Model.GetPicDictionary()) _dateDictionary[month] = new DailyPuzzleDateMeta(month, days.Count);
    }

    private void UpdateMetaList()
    {
        _metaList = [];
        BuildTodayMeta();
        BuildDateMetaAndPuzzleMeta();
    }

    /// <summary>No card for a day whose picture is unknown.</summary>
    private void BuildTodayMeta()
    {
        if (_todayMeta is null && Model.TodayMeta is { PictureMeta: not null } today) _todayMeta = new DailyPuzzleTodayMeta(today);
        if (_todayMeta is not null) _metaList.Add(_todayMeta);
    }

    private void BuildDateMetaAndPuzzleMeta()
    {
        foreach (var (month, days) in Model.GetPicDictionary())
        {
            var header = _dateDictionary[month];
            _metaList.Add(header);
            if (header.IsExpand) BuildPuzzleMetaList(days);
        }
    }

    private void BuildPuzzleMetaList(List<DailyPicMeta> days)
    {
        int inRow = Columns.Count;
        for (int row = 0; row * inRow < days.Count; row++) _metaList.Add(new DailyPuzzleMeta(QelListUtils.GetMetasInRow(row, days, inRow)));
    }

    private void OnDateStateChanged(bool expanded, string keyMonth)
    {
        if (!_dateDictionary.TryGetValue(keyMonth, out var header) || header.IsExpand == expanded) return;
        header.SetIsExpand(expanded);
        UpdateMetaList();
        ShowWhereItIs();
    }

    private void OnDateChanged()
    {
        _todayMeta = null;
        InitDateDictionary();
        UpdateMetaList();
        ShowWhereItIs();
    }

    private void ShowWhereItIs()
    {
        var layout = GetRecycleView().GetLayoutManager()!;
        layout.RowsAreNew();
        bool endsFolded = _metaList is [.., DailyPuzzleDateMeta];
        layout.SetOffset(_Global.SafeTop + DailyTemplates.ListTop, endsFolded ? DailyTemplates.FoldedEnd : DailyTemplates.ListEnd);
        layout.ScrollToAnchoredPosition(_content.AnchoredPosition, true);
    }
}

/// <summary>A view of the calendar's list.</summary>
public abstract class DailyPuzzleBaseItem : ViewHolder
{
    public override bool ShouldDisable() => true;

    /// <summary>Null for an entry of another kind.</summary>
    public abstract DailyPuzzleBaseItem? SetMeta(DailyPuzzleBaseMeta meta);
}
