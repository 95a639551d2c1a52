namespace QuietPieces.Game.Gallery;

/// <summary>An entry of the list: today's date, another day's date, or pictures beside each other.</summary>
public sealed class DailyNewMode
{
    private readonly PictureMeta?[] _pictures = [];
    private readonly DateTime _dateTime;
    private string? _dateString;

    public DailyNewMode(UiTYpe uiType, List<PictureMeta> pictures) => (UiType, _pictures) = (uiType, [.. pictures.Take(3)]);

    public DailyNewMode(UiTYpe uiType, DateTime date) => (UiType, _dateTime) = (uiType, date);

    public enum UiTYpe
    {
        Today = 0,
        Date = 1,
        PictureMeta = 2,
    }

    public UiTYpe UiType { get; }

    public PictureMeta? FirstMeta => _pictures.ElementAtOrDefault(0);

    public PictureMeta? SecondMeta => _pictures.ElementAtOrDefault(1);

    public PictureMeta? ThirdMeta => _pictures.ElementAtOrDefault(2);

    /// <summary>"MONDAY, MARCH 4".</summary>
    public string GetDateString() => _dateString ??= ShowTimeUtil.GetDateString(_dateTime).ToUpper(QelLanguage.Culture);
}

public sealed class DailyNewAdapter : RecycleAdapter<ViewHolder>
{
    private const string DateForm = "yyyy/MM/dd";
    private List<DailyNewMode> _displayMetas = [];
    private Dictionary<DailyNewMode.UiTYpe, SceneObject> _templates = [];
    private ItemSource _itemSource = null!;

    public void InitData(Dictionary<DailyNewMode.UiTYpe, SceneObject> templates, Dictionary<string, object?>? extra)
    {
        (_templates, _itemSource) = (templates, new ItemSource(PageSourceType.DailyNew, extra));
        RefreshData();
        QelGalleryDailyPicsMgr.Instance.AddDataChangeHandler(DataChangeDelegate);
    }

    public override ViewHolder OnCreateView(SceneObject parent, int viewType)
    {
        var row = CanvasController.InstantiateGameObject(_templates[(DailyNewMode.UiTYpe)viewType], parent)!;
        row.Active = true;
        return row.Part<DailyNewViewHolder>();
    }

    public override void OnBindView(ViewHolder view, int position)
    {
        var entry = _displayMetas[position];
        switch (entry.UiType)
        {
            case DailyNewMode.UiTYpe.Today:
                view.Part<DailyNewTop>().InitTop();
                view.Part<Label>("AllIcons/date").Text = entry.GetDateString();
                break;
            case DailyNewMode.UiTYpe.Date:
                view.Part<Label>("Text").Text = entry.GetDateString();
                break;
            default:
                view.Part<DailyNewPictureItem>().UpdateDisplay(entry.FirstMeta, entry.SecondMeta, entry.ThirdMeta, _itemSource);
                break;
        }
    }

    /// <summary>Another list has other rows.</summary>
    public override object? Lengths => _displayMetas;

    public override int GetItemCount() => _displayMetas.Count;

    public override int GetItemViewType(int position) => (int)_displayMetas[position].UiType;

    protected override void OnDestroy() => QelGalleryDailyPicsMgr.Instance.RemoveDataChangeHandler(DataChangeDelegate);

    private static string GetLastDateString() =>
        QelValueUtils.DateTimeToString(Clock.Now.AddDays(-QelXMaster.GameConfigIntValue("dailynew_show_days", 30)), DateForm);

    private void DataChangeDelegate(List<QelGalleryDailyPicModel> pictures)
    {
        RefreshData();
        GetRecycleView().ReSetToTop(true);
    }

    private void RefreshData()
    {
        _displayMetas = [new DailyNewMode(DailyNewMode.UiTYpe.Today, Clock.Now)];
        var pictures = QelGalleryDailyPicsMgr.Instance.GetDailyPicList();
        if (pictures.Count > 0) RefreshDisplayMeta(pictures, QelListUtils.OneLineCount);
        else QelLog.LogFatal(QelErrorDomain.QelErrorDomain_DB, "DailyNewAdapter RefreshData Failed", FatalLevel.Normal);
    }

    /// <summary>The latest day stands below today's date, whenever it was. Behind the limit the list ends.</summary>
    private void RefreshDisplayMeta(List<QelGalleryDailyPicModel> pictures, int inRow)
    {
        string day = pictures[0].UpdateDate, limit = GetLastDateString();
        var row = new List<PictureMeta>();
        void EndRow()
        {
            if (row.Count > 0) _displayMetas.Add(new DailyNewMode(DailyNewMode.UiTYpe.PictureMeta, row));
            row = [];
        }

        foreach (var entry in pictures)
        {
            if (QelPictureMetaMgr.instance.GetPictureMeta(entry.ObjectId) is not { } picture) continue;
            if (entry.UpdateDate != day)
            {
                EndRow();
                if (string.CompareOrdinal(limit, entry.UpdateDate) > 0) break;
                if (!QelValueUtils.StringToDateTime(entry.UpdateDate, out var date, DateForm)) break;
                day = entry.UpdateDate;
                _displayMetas.Add(new DailyNewMode(DailyNewMode.UiTYpe.Date, date));
            }

            row.Add(picture);
            if (row.Count == inRow) EndRow();
        }

        EndRow();
    }
}

/// <summary>A row of the list, as high as its kind.</summary>
public sealed class DailyNewViewHolder : ViewHolder
{
    public static float TodayHeight => (_Global.IsPad ? 589 : 470) + _Global.SafeTop;

    public static float DateHeight => _Global.IsPad ? 160 : 158;

    public override float GetSize(object? meta) => (DailyNewMode.UiTYpe)ViewType switch
    {
        DailyNewMode.UiTYpe.Today => TodayHeight,
        DailyNewMode.UiTYpe.Date => DateHeight,
        DailyNewMode.UiTYpe.PictureMeta => RowPictureItem.GetSize(),
        _ => 0,
    };
}

/// <summary>The pictures of a day, beside each other.</summary>
public sealed class DailyNewPictureItem : Component
{
    [Setting] public PictureItem? raw0, raw1, raw2;
    [Setting] public List<RectTransform> shadows = [];
    private ItemSource? _itemSource;

    public void UpdateDisplay(PictureMeta? first, PictureMeta? second, PictureMeta? third, ItemSource source)
    {
        _itemSource = source;
        UpdateMeta(first, raw0, 0);
        UpdateMeta(second, raw1, 1);
        if (_Global.IsPad) UpdateMeta(third, raw2, 2);
    }

    private void UpdateMeta(PictureMeta? picture, PictureItem? cell, int place)
    {
        if (cell is null)
        {
            QelLog.LogFatal(QelErrorDomain.HandledException, "PictureItemnull，Guess sopadandphonereversed", FatalLevel.Normal);
            return;
        }

        shadows[place].Owner.Active = picture is not null;
        var builder = new PictureItemBuilder(picture, PictureDisplayEnum.RealTime, _itemSource, PictureIconStyle.TodayNewGalleryBoard);
        if (picture is null) cell.HiddenPictureItem();
        else cell.BindData(builder, picture);
    }
}

/// <summary>The head of the list. Its picture grows while the list is pulled down.</summary>
public sealed class DailyNewTop : Component
{
    private RectTransform _topIcon = null!;
    private float _safeScaleRate = 1;
    private bool _isFirstInit = true;

    public void InitTop()
    {
        if (_isFirstInit)
        {
            _isFirstInit = false;
            Transform.SizeDelta += new Vector2(0, _Global.SafeTop);
            _topIcon = this.Part<RectTransform>("AllIcons/TopIcons");
            _safeScaleRate = CategoryDetailSlideMgr.CalculateSafeImageOverTop(_topIcon.Rect.Height);
            var mgr = CategoryDetailSlideMgr.Instance;
            mgr.AddMovingUpList(OverTopMovingUp);
            mgr.AddMovingDownList(OverTopMovingDown);
            mgr.AddOverSafeTopList(OverSafeTop);
            const string file = DailyNewTemplates.Cover;
            var cover = this.Part<CacheImage>("AllIcons/TopIcons/Cover");
            cover.NeedLoadingUi(false);
            cover.SetNewInfo(CmsCategoryRawMeta.CoverAddress(file), TodayItemMeta.GetLocalPath(file));
        }

        ChangeSkin();
    }

    public void OverTopMovingUp(float y) => Show(1 + Pulled(y) * (_safeScaleRate - 1), y);

    public void OverTopMovingDown(float y) => Show(_safeScaleRate + (1 - Pulled(y)) * (1 - _safeScaleRate), y);

    public void OverSafeTop(float y) => Show(_safeScaleRate, -CategoryDetailSlideMgr.LongestPull);

    protected override void OnDestroy()
    {
        var mgr = CategoryDetailSlideMgr.Instance;
        mgr.RemoveMovingUpList(OverTopMovingUp);
        mgr.RemoveMovingDownList(OverTopMovingDown);
        mgr.RemoveOverSafeTopList(OverSafeTop);
    }

    private static float Pulled(float y) => Math.Clamp(-y / CategoryDetailSlideMgr.LongestPull, 0, 1);

    private void Show(float scale, float y) => (_topIcon.LocalScale, _topIcon.AnchoredPosition) = (new Vector2(scale), new Vector2(0, -y));

    private void ChangeSkin()
    {
        this.Part<Image>("AllIcons/today_icon").Color = UIColorHelper.Red253;
        this.Part<Label>("AllIcons/Text").Color = UIColorHelper.BlackVnt1;
        this.Part<Label>("AllIcons/date").Color = UIColorHelper.Gray151;
        this.Part<Image>("AllIcons/line").Color = UIColorHelper.Gray151;
    }
}
