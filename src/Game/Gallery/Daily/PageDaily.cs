using static QuietPieces.Game.Gallery.PageDailyRowViewModel;

namespace QuietPieces.Game.Gallery;

/// <summary>The daily pictures by weeks: today's large one, the days before it, and older weeks below their headers.</summary>
public sealed class PageDaily : TabPageBase
{
    [Setting] public ScrollRectFaster? scroll;
    private RectTransform? content;
    private PageDailyAdapter? _adapter;

    public override ScrollRectFaster? GetScrollRectFaster() => scroll;

    public override PageSourceType GetPageSourceType() => PageSourceType.PageDaily;

    public override IconSlidData? GetIconSlidData() => scroll is null ? null : new IconSlidData(scroll, scroll.Content);

    /// <summary>A player who comes here has seen what is new.</summary>
    protected override void OnEnable()
    {
        if (_adapter is null) Init();
        if (scroll is not null) CategoryDetailSlideMgr.Instance.Init(scroll);
        TodayDailyPicMgr.Instance.ClearUnread();
    }

    private void Init()
    {
        scroll ??= this.Part<ScrollRectFaster>("Scroll View");
        content = scroll.Content;
        RecycleView = scroll.Transform.GetOrAddComponent<RecycleView>();
        _adapter = scroll.Transform.GetOrAddComponent<PageDailyAdapter>();
        _adapter.Init();
        string folder = _Global.IsPad ? "uGUI_Pad" : "uGUI";
        (UiType Kind, string Path)[] templates =
        [
            (UiType.DailyTop, $"Prefab/{folder}/PageDaily/PageDailyTop"), (UiType.DailyWeekInfo, "Prefab/uGUI/PageDaily/PageDailyWeekInfo"),
            (UiType.DailyRowPicItems, $"Prefab/{folder}/PageDaily/PageDailyRowPicItem"),
        ];
        foreach (var (kind, path) in templates) _adapter.SetTempView((int)kind, StaticResourceLoader.Load<SceneObject>(path)!);
        RecycleView.Init(scroll, _adapter, _Global.SafeTop, DailyTemplates.ListEnd);
        this.Part<RecycleBtnToTop>("RecycleBtnToTop").Init(scroll, RecycleView, content, TopButtonPlace, TopButtonComesFrom);
    }
}

public sealed class PageDailyAdapter : RecycleAdapter<ViewHolder>
{
    private List<PageDailyRowViewModel> _dailyItemMetas = [];

    public void Init()
    {
        _dailyItemMetas = PageDailyDataMgr.Instance.GetPageDailyRowViewModels();
        PageDailyDataMgr.Instance.AddDataChangeHandler(DataChanged);
    }

    public void DataChanged()
    {
        _dailyItemMetas = PageDailyDataMgr.Instance.GetPageDailyRowViewModels();
        GetRecycleView().GetLayoutManager()!.RowsAreNew();
        GetRecycleView().ReSetToTop(true);
    }

    public override ViewHolder OnCreateView(SceneObject parent, int viewType) =>
        CanvasController.InstantiateGameObject(GetViewTemp(viewType), parent)!.Part<ViewHolder>();

    public override void OnBindView(ViewHolder view, int position)
    {
        var row = _dailyItemMetas[position];
        switch (view)
        {
            case PageDailyTop top: top.SetData(row.WeeklyPicViewModel, row.Builders[0]); break;
            case PageDailyWeekInfo week: week.SetWeekInfo(row.WeeklyPicViewModel); break;
            case PageDailyRowPicItem pictures:
                pictures.SetPictureMeta(row.PictureMetas, row.Builders);
                pictures.SetPicItemDate(row.DayInfo);
                break;
        }
    }

    /// <summary>Another list has other rows.</summary>
    public override object? Lengths => _dailyItemMetas;

    public override int? PicturesAbove(int position, int columns) =>
        _dailyItemMetas.Take(position).Sum(static row => row.PictureMetas.Count(static picture => picture is not null));

    public override void Regroup() => _dailyItemMetas = PageDailyDataMgr.Instance.GetPageDailyRowViewModels();

    public override int GetItemCount() => _dailyItemMetas.Count;

    public override int GetItemViewType(int position) => (int)_dailyItemMetas[position].ViewType;

    protected override void OnDestroy() => PageDailyDataMgr.Instance.RemoveDataChangeHandler(DataChanged);
}

/// <summary>The latest picture, large, in the colour of its day, and the header of its week.</summary>
public sealed class PageDailyTop : ViewHolder, BasePictureItem.IPictureItemAction
{
    public const float PhoneHeight = 1235, PadHeight = 1245;
    [Setting] public BasePictureItem basePictureItem = null!;
    [Setting] public CompleteIcon completeIcon = null!;
    [Setting] public Image imgWeekday = null!, imgTopCover1 = null!, imgTopCover2 = null!;
    [Setting] public Label textDate = null!;
    [Setting] public CoverLight light = null!;
    [Setting] public PageDailyWeekInfoHelper weekInfoHelper = null!;
    private readonly BasePictureBuilder _basePictureBuilder = new();
    private bool _isFirstInit = true;

    public override float GetSize(object? meta) => _Global.IsPad ? PadHeight : PhoneHeight;

    public override void DeActivate()
    {
        base.DeActivate();
        Owner.Active = false;
    }

    public void SetData(WeeklyPicViewModel week, PictureItemBuilder builder)
    {
        if (week.Latest is { } picture) _basePictureBuilder.SetMeta(picture, builder.Source).SetSmallIcon(builder.SmallIcon);
        textDate.Text = week.LatestDateStr;
        SetWeekdayImage(week.DayOfWeekStr);
        imgTopCover1.Color = imgTopCover2.Color = UIColorHelper.GetDailyColor(week.DisplayCount - 1);
        weekInfoHelper.UpdateWeekInfo(week);
        if (_isFirstInit) FirstInit();
        UpdatePictureItem();
    }

    public void PictureShow()
    {
        light.Show();
        UpdatePicDisplay();
    }

    public void ReSetCacheImage() => UpdatePicDisplay();

    public void OnDataChanged(PictureMeta picture, DataChangeEnum change, object? extra)
    {
        if (!picture.IsPuzzle) return;
        if (change != DataChangeEnum.RestartPaint && (change != DataChangeEnum.PaintStatusChange || !picture.IsPictureFinished)) return;
        _basePictureBuilder.SetDirty();
        UpdatePictureItem();
    }

    private void FirstInit()
    {
        _isFirstInit = false;
        MgrInput.Get(basePictureItem.Owner).onClick = _ =>
        {
            if (_basePictureBuilder.PictureMeta is not { } picture) return;
            PictureItemActions.OnPictureClick(picture, _basePictureBuilder.Source, _basePictureBuilder.SmallIcon, basePictureItem);
        };
    }

    private void UpdatePictureItem()
    {
        bool isPicture = _basePictureBuilder.PictureMeta is not { IsPuzzle: true, IsPictureFinished: false };
        _basePictureBuilder.SetDisPlayArgs(isPicture ? CacheImageDisplayArgs.PictureItem87 : CacheImageDisplayArgs.PuzzleItem87);
        basePictureItem.SetPictureMeta(_basePictureBuilder.SetPictureItemAction(this));
    }

    private void SetWeekdayImage(string weekday) =>
        imgWeekday.Sprite = StaticResourceLoader.Load<Sprite>(PageDailyDataMgr.GetWeekDayImgPath(weekday));

    private void UpdatePicDisplay()
    {
        if (_basePictureBuilder.PictureMeta is not { } picture) return;
        var style = picture.IsPictureFinished ? CompleteIconStyle.Visibled : CompleteIconStyle.Invisible;
        completeIcon.SetStyle(style, (JigsawDifficulty)picture.GetJigsawHighestFinishedDifficult());
    }
}

/// <summary>The header of an older week.</summary>
public sealed class PageDailyWeekInfo : ViewHolder
{
    public const float Height = 290;
    [Setting] public PageDailyWeekInfoHelper weekInfoHelper = null!;
    [Setting] public Label textTitle = null!;
    [Setting] public RectTransform weekProgressRectT = null!;

    public override float GetSize(object? meta) => Height;

    public void SetWeekInfo(WeeklyPicViewModel week)
    {
        weekInfoHelper.UpdateWeekInfo(week);
        if (_Global.IsPad) AdaptionForPad();
    }

    /// <summary>Right behind the title.</summary>
    private void AdaptionForPad()
    {
        const float gap = 30;
        float title = textTitle.Transform.Rect.Width, block = weekProgressRectT.Rect.Width;
        float left = Transform.Rect.Width - Tokens.PageMargin - title - gap - block;
        weekProgressRectT.AnchoredPosition = weekProgressRectT.AnchoredPosition with { X = -left };
    }
}

/// <summary>Dates and name of a week, and how much of it is finished.</summary>
public sealed class PageDailyWeekInfoHelper : Component
{
    public const float ImgProgressLenIncomplete = 128, ImgProgressLenComplete = 59, ImgProgressTotalPadding = 6;
    [Setting] public Label textWeekTime = null!, textTitle = null!, textProgress = null!;
    [Setting] public RectTransform imgProgressFg = null!;
    [Setting] public Image imgProgressDone = null!;
    private WeeklyPicViewModel? _curModel;
    private int _completedNum = -1;

    public void UpdateWeekInfo(WeeklyPicViewModel week)
    {
        if (week == _curModel) return;
        _curModel = week;
        textWeekTime.Text = week.WeekStartAndEndStr;
        textTitle.Text = week.TitleStr;
        // The bar needs its place on the same line.
        TextUtility.BestFitWidth(textTitle, 0, Screen.Width - 2 * Tokens.PageMargin - ImgProgressLenIncomplete - 30);
        _completedNum = -1;
        CheckToUpdateProgress();
    }

    protected override void OnEnable() => CheckToUpdateProgress();

    private void CheckToUpdateProgress()
    {
        if (_curModel is null) return;
        int finished = _curModel.PictureMetas.Count(static picture => picture.IsPictureFinished);
        if (finished == _completedNum) return;
        _completedNum = finished;
        UpdateWeekProgress(finished, _curModel.PictureMetas.Count);
    }

    private void UpdateWeekProgress(int cur, int total)
    {
        bool done = cur == total;
        // White as soon as the bar lies behind the words.
        textProgress.Color = done ? Color.Clear : (int)(total * 0.75f) > cur ? UIColorHelper.BlackVnt2 : Color.White;
        imgProgressDone.Color = Color.White.WithAlpha(done ? 1 : 0);
        textProgress.Text = $"{cur}/{total}";
        float frame = done ? ImgProgressLenComplete : ImgProgressLenIncomplete, room = frame - ImgProgressTotalPadding;
        SetWidth(imgProgressFg, done ? room : cur * (int)room / total);
        SetWidth(imgProgressFg.Owner.Parent!.Transform, frame);
    }

    private static void SetWidth(RectTransform rect, float width) => rect.SizeDelta = rect.SizeDelta with { X = width };
}

/// <summary>Days of a week beside each other, each on a card with its date.</summary>
public sealed class PageDailyRowPicItem : RowPictureItem
{
    public const float PhoneRowHeight = 546, PadRowHeight = 565;
    [Setting] public List<Label> textDateList = [];
    [Setting] public List<Image> imgCoverList = [];

    public override float GetSize(object? meta) => _Global.IsPad ? PadRowHeight : PhoneRowHeight;

    public override void DeActivate()
    {
        base.DeActivate();
        Owner.Active = false;
    }

    public void SetPicItemDate(string?[]? dayInfos)
    {
        if (dayInfos is null or [] || dayInfos.Length > textDateList.Count) return;
        for (int i = 0; i < textDateList.Count; i++)
        {
            string? day = dayInfos.ElementAtOrDefault(i);
            bool isThere = !string.IsNullOrEmpty(day);
            textDateList[i].Color = isThere ? UIColorHelper.BlackAlpha50 : Color.Clear;
            imgCoverList[i].Color = Color.White.WithAlpha(isThere ? 1 : 0);
            if (isThere) textDateList[i].Text = day!;
        }
    }

    protected override void AddPlace()
    {
        base.AddPlace();
        PageDailyTemplates.MakePrint(this, _displayPictureItem[^1].Owner);
    }
}
