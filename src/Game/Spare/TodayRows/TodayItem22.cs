namespace QuietPieces.Game.Spare;

/// <summary>Today's new pictures on a strip, and behind them the way to all new ones.</summary>
public sealed class TodayItem22 : BaseTodayItem
{
    public const float CellSize = 338;

    protected override void Init()
    {
        var view = Owner.Find("Scroll_View")!;
        var strip = view.Part<VHScrollRect>();
        strip.parentScroll = Owner.Parent?.GetInParents<ScrollRectFaster>();
        UpdateMeta(TodayItemMeta);
        MgrInput.Get(Owner.Find("See_All")!).onClick = _ => SeeAll("button");
        var adapter = view.Add<TodayItem22Adapter>();
        adapter.Init(ItemSource, TodayItemMeta.GetTodayText(), () => SeeAll("picture"));
        view.Add<RecycleView>().Init(strip, adapter, 40, 26);
    }

    protected override void UpdateMeta(TodayItemMeta old) =>
        (Owner.Part<Label>("Title").Text, Owner.Part<Label>("See_All").Text) = (TodayItemMeta.GetTitleText(), TodayItemMeta.GetTodayText());

    protected override int GetHeight(TodayItemMeta meta) => 503;

    private void SeeAll(string area)
    {
        QelAppLogUtil.LogAppAction("dailynew_seeall_click", QelAppLogUtil.PLATFORM_ES, "click_area", area);
        MgrUI.instance.Push<DailyNewSlide>(null, TodayTopicReportSave.GetTodayTopicExtraInfo(TodayItemMeta, null));
    }
}

public sealed class TodayItem22Adapter : RecycleAdapter<ViewHolder>
{
    private const int Picture = 0, All = 1;
    private List<PictureMeta> _pictures = [];
    private ItemSource _source = null!;
    private string _seeAll = "";
    private Action _openAll = null!;

    public void Init(ItemSource source, string seeAll, Action openAll)
    {
        (_source, _seeAll, _openAll) = (source, seeAll, openAll);
        ReadPictures();
        QelGalleryDailyPicsMgr.Instance.AddDataChangeHandler(OnDataChanged);
    }

    public override int GetItemCount() => _pictures.Count + 1;

    public override int GetItemViewType(int position) => position < _pictures.Count ? Picture : All;

    public override ViewHolder OnCreateView(SceneObject parent, int viewType)
    {
        var cell = parent.Child("Cell").Size(TodayItem22.CellSize, TodayItem22.CellSize).At(Anchor.Left);
        if (viewType == Picture)
        {
            PictureItem.Build(cell, "PictureItem", TodayItem22.CellSize - Tokens.ThumbnailGap);
            return cell.Add<TodayItem22ViewHolder>();
        }

        const float size = TodayItem22.CellSize - Tokens.ThumbnailGap;
        var all = cell.Child("SeeAll").Size(size, size).CardLook().With<PressLook>();
        all.Child("Text").Stretch().Text(_seeAll, Tokens.BodyText, Tokens.Teal, 800);
        MgrInput.Get(all).onClick = _ => _openAll();
        return cell.Add<TodayItem22ViewHolder>();
    }

    public override void OnBindView(ViewHolder view, int position)
    {
        if (position >= _pictures.Count) return;
        var cell = view.Owner.Part<PictureItem>("PictureItem");
        cell.SetPictureMeta(_pictures[position], _source, iconStyle: PictureIconStyle.TodayNewGalleryBoard);
    }

    protected override void OnDestroy() => QelGalleryDailyPicsMgr.Instance.RemoveDataChangeHandler(OnDataChanged);

    private void ReadPictures() => _pictures =
    [
        .. QelGalleryDailyPicsMgr.Instance.GetDailyPicListByDay(Clock.Now)
            .Select(static pic => QelPictureMetaMgr.instance.GetPictureMeta(pic.ObjectId)).OfType<PictureMeta>(),
    ];

    private void OnDataChanged(List<QelGalleryDailyPicModel> _)
    {
        ReadPictures();
        GetRecycleView().ReSetToTop(true);
    }
}

public sealed class TodayItem22ViewHolder : ViewHolder
{
    public override float GetSize(object? meta) => TodayItem22.CellSize;

    public override bool ShouldDisable() => true;
}
