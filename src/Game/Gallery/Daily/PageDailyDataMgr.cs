namespace QuietPieces.Game.Gallery;

/// <summary>The weeks as rows of a page: today's picture, then the days before it, week by week.</summary>
public sealed class PageDailyDataMgr : DataBaseMgr<PageDailyDataMgr>
{
    public PageDailyDataMgr() => TodayDailyPicMgr.Instance.AddDataChangeHandler(DataChanged);

    public static string GetWeekDayImgPath(string weekday) => $"ResArt/Image/Other/img{weekday}Home";

    public static PictureItemBuilder GeneratePicBuilder(string topicId)
    {
        var source = new ItemSource(PageSourceType.PageDaily, new() { ["topic_id"] = topicId });
        return new(null, PictureDisplayEnum.RealTime, source, smallIcon: false);
    }

    public void DataChanged() => NotifyDataChanged();

    public WeeklyPicViewModel? GetLatestWeeklyPicViewModel() => TodayDailyPicMgr.Instance.GetWeeklyPicViewModels().FirstOrDefault();

    public List<PageDailyRowViewModel> GetPageDailyRowViewModels()
    {
        var rows = new List<PageDailyRowViewModel>();
        foreach (var week in TodayDailyPicMgr.Instance.GetWeeklyPicViewModels())
        {
            bool isLatest = rows.Count == 0;
            rows.Add(isLatest
                ? new(PageDailyRowViewModel.UiType.DailyTop, week, [], [], [GeneratePicBuilder(week.TopicId)])
                : new(PageDailyRowViewModel.UiType.DailyWeekInfo, week, [], [], []));
            AddRowDailyPicItems(rows, week, isLatest ? week.DisplayCount - 1 : week.PictureMetas.Count);
        }

        return rows;
    }

    /// <summary>A bold 05 and "Mon".</summary>
    public string GetDayAndWeekdayStr(string startDate, int index)
    {
        if (!QelValueUtils.StringToDateTime(startDate, out var start, WeeklyPicViewModel.DateFormatter)) return "";
        var day = start.AddDays(index);
        return $"<b>{QelValueUtils.DateTimeToString(day, "dd")}</b> {day.ToString("ddd", QelLanguage.Culture)}";
    }

    /// <summary>From the latest day to the Monday.</summary>
    private void AddRowDailyPicItems(List<PageDailyRowViewModel> rows, WeeklyPicViewModel week, int count)
    {
        int inRow = Columns.Count;
        for (int last = count - 1; last >= 0; last -= inRow)
        {
            var (pictures, days) = (new PictureMeta?[inRow], new string?[inRow]);
            var builders = new PictureItemBuilder[inRow];
            for (int slot = 0; slot < inRow; slot++)
            {
                builders[slot] = GeneratePicBuilder(week.TopicId);
                int day = last - slot;
                if (day >= 0) (pictures[slot], days[slot]) = (week.PictureMetas[day], GetDayAndWeekdayStr(week.StartDate, day));
            }

            rows.Add(new(PageDailyRowViewModel.UiType.DailyRowPicItems, week, pictures, days, builders));
        }
    }
}

/// <summary>A row of the page of weeks.</summary>
public sealed record PageDailyRowViewModel(
    PageDailyRowViewModel.UiType ViewType, WeeklyPicViewModel WeeklyPicViewModel, PictureMeta?[] PictureMetas, string?[] DayInfo,
    PictureItemBuilder[] Builders)
{
    public enum UiType
    {
        DailyTop = 1,
        DailyWeekInfo = 2,
        DailyRowPicItems = 3,
    }
}
