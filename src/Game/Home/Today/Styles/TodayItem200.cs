namespace QuietPieces.Game.Home;

/// <summary>The week's picture of today among the picks, with its day and a way to the Daily tab.</summary>
public sealed class TodayItem200 : TodayBasePagerItem
{
    public const int Code = 200;
    [Setting] public CompleteIcon _completeIcon = null!;
    [Setting] public Label _date = null!;
    [Setting] public Label _title = null!;
    [Setting] public Image _weekday = null!;
    [Setting] public Image _cover = null!;
    [Setting] public SceneObject _button = null!;
    private string _shownDay = "";

    /// <summary>Without a week the picture gets an ordinary page.</summary>
    public static bool HasWeek => TodayDailyPicMgr.Instance.GetTodayPictureMeta() is not null;

    public override void PictureShow()
    {
        base.PictureShow();
        UpdateDisplay();
    }

    public override void ReSetCacheImage() => UpdateDisplay();

    protected override void FirstInit()
    {
        MgrInput.Get(_basePictureItem.Owner).onClick = _ =>
        {
            TodayDailyPicMgr.Instance.ClearUnread();
            PictureItemActions.OnPictureClick(PictureMeta!, Source, false, _basePictureItem);
        };
        MgrInput.Get(_button).onClick = static _ =>
        {
            CanvasMainActions.JumpToPage(CanvasMain.TabType.Daily, true);
            QelAppLogUtil.LogAppAction("pic_tag_click", QelAppLogUtil.PLATFORM_ES, "tag_name", "daily_pic");
        };
    }

    protected override void SetPictureItemBuilder(BasePictureBuilder builder)
    {
        bool puzzle = PictureMeta is { IsPuzzle: true, IsPictureFinished: false };
        builder.SetDisplayUI(null, puzzle ? CacheImageDisplayArgs.PuzzleItem87 : CacheImageDisplayArgs.PictureItem87);
    }

    private void UpdateDisplay()
    {
        _completeIcon.SetStyle(PictureMeta!.IsPictureFinished ? CompleteIconStyle.Visibled : CompleteIconStyle.Invisible, default);
        _date.Text = ShowTimeUtil.GetDateString();
        string week = TodayDailyPicMgr.Instance.GetTodayPictureMeta()?.TopicId ?? "";
        _title.Text = QelXMaster.GetRawMeta<CmsTopicRawMeta>(week) is { } topic ? QelLanguage.GetTextWithId(topic.Title, topic.Title) : "";
        string day = Clock.Now.DayOfWeek.ToString();
        if (day == _shownDay) return;
        _shownDay = day;
        _weekday.Sprite = StaticResourceLoader.Load<Sprite>($"ResArt/Image/Other/img{day}Home");
        _weekday.Owner.Active = _weekday.Sprite is not null;
    }
}
