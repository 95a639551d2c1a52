using System.Globalization;
using static QuietPieces.Game.Gallery.PageDailyRowViewModel;

namespace QuietPieces.Game.Tests;

public class WeeksTests
{
    private static TodayDailyPicMgr Weeks => TodayDailyPicMgr.Instance;

    [Theory]
    [InlineData("2026-12-23 15:00", "21:22001:3 14:22017:7 7:22016:7", true)]
    [InlineData("2026-12-27 15:00", "21:22017:7 14:22016:7", true)]
    [InlineData("2026-12-28 10:00", "28:22001:1 21:22017:7 14:22016:7", true)]
    public void AWeekShowsOneMorePictureEveryDay(string first, string weeks, bool hasToday)
    {
        using var game = Start(DateTime.Parse(first, CultureInfo.InvariantCulture));
        Assert.Equal(weeks, Shown());
        Assert.Equal(hasToday, Weeks.GetTodayPictureMeta() is not null);
    }

    /// <summary>The first launch was in the afternoon, and that doesn't matter. What a week got, it keeps.</summary>
    [Fact]
    public void ANewWeekBeginsInTheMorningOfItsMonday()
    {
        using var game = Start(new DateTime(2026, 12, 23, 15, 0, 0));
        Weeks.ClearUnread();
        int told = 0;
        Weeks.AddDataChangeHandler(() => told++);
        game.Now = new DateTime(2026, 12, 27, 23, 59, 55);
        game.Run(2);
        Assert.Equal((1, "21:22001:7 14:22017:7 7:22016:7", true), (told, Shown(), Weeks.HasUnread()));
        Weeks.ClearUnread();
        game.Run(10);
        Assert.Equal((2, "28:22002:1 21:22001:7 14:22017:7 7:22016:7", true), (told, Shown(), Weeks.HasUnread()));
        Weeks.ClearUnread();
        GalleryGame.Restart(game);
        Assert.Equal(("28:22002:1 21:22001:7 14:22017:7 7:22016:7", false), (Shown(), Weeks.HasUnread()));
        // The clock goes back to the first week.
        game.Now = new DateTime(2026, 12, 24, 9, 0, 0);
        game.Run(2);
        Assert.Equal("21:22001:4 14:22017:7 7:22016:7", Shown());
    }

    [Fact]
    public void ThePageShowsTodayAndThenTheDaysBefore()
    {
        using var game = Start(new DateTime(2026, 12, 23, 15, 0, 0));
        var rows = PageDailyDataMgr.Instance.GetPageDailyRowViewModels();
        const UiType days = UiType.DailyRowPicItems;
        UiType[] kinds = [UiType.DailyTop, days, UiType.DailyWeekInfo, days, days, days, UiType.DailyWeekInfo];
        Assert.Equal(kinds, rows.Take(kinds.Length).Select(static row => row.ViewType));
        Assert.Equal("1065 1045 -", string.Join(' ', rows[1].PictureMetas.Select(static picture => picture?.GetID() ?? "-")));
        Assert.Equal("<b>22</b> Tue, <b>21</b> Mon, ", string.Join(", ", rows[1].DayInfo));
        var week = rows[0].WeeklyPicViewModel;
        Assert.Equal(("1038", "Dec 23, 2026", "Wednesday"), (week.Latest!.GetID(), week.LatestDateStr, week.DayOfWeekStr));
    }

    [Fact]
    public void NewPicturesStandBelowTheirDaysUntilThirtyDaysAgo()
    {
        using var game = GalleryGame.Start(now: new DateTime(2026, 12, 25, 9, 0, 0));
        OpenUrlRouter.JumpToPageDirectly("dailynew", null);
        game.Run(1);
        Assert.Equal(PageSourceType.DailyNew, MgrUI.instance.CurTopSlide!.GetPageName());
        var list = game.Find("**/DailyNewSlide(Clone)/Scroll View")!.Part<DailyNewAdapter>();
        Assert.Equal([0, 2, 1, 2, 1, 2, 1, 2, 2, 2, 2, 2, 2], Enumerable.Range(0, list.GetItemCount()).Select(list.GetItemViewType));
        Assert.Equal("FRIDAY, DECEMBER 25", game.Find("**/TodayItem(Clone)/AllIcons/date")!.Part<Label>().Text);
        game.Click("**/DailyNewSlide(Clone)/BtnBack");
        game.Run(1);
        Assert.Equal(1, MgrUI.instance.SlideCount);
    }

    private static HeadlessHost Start(DateTime now) => GalleryGame.Start(now: now, settings: static () =>
    {
        GalleryGame.Set("daily_pic_switch", "T");
        // The weeks before the first one have the latest collections, however many ship.
        foreach (var week in QelXMaster.GetRawMetas<CmsDailypicLifetimeRawMeta>().Where(static week => week.LifeTime < 0)) week.TopicId1 = $"{22018 + week.LifeTime}";
        // One picture for each day, however many a collection has.
        foreach (string id in new[] { "22001", "22002", "22016", "22017" }) QelXMaster.GetRawMeta<CmsTopicRawMeta>(id)!.Content = "1045|1065|1038|1069|1030|1054|1048";
    });

    /// <summary>Monday, collection, and how many pictures of it are seen.</summary>
    private static string Shown() => string.Join(' ', Weeks.GetWeeklyPicViewModels()
        .Select(static week => $"{int.Parse(week.StartDate[^2..], CultureInfo.InvariantCulture)}:{week.TopicId}:{week.DisplayCount}"));
}
