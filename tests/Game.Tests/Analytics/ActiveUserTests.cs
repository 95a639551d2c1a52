namespace QuietPieces.Game.Tests;

public sealed class ActiveUserTests : IDisposable
{
    private readonly HeadlessHost _game = new(new());

    public void Dispose() => _game.Dispose();

    [Fact]
    public void AChannelHearsOnceOfAnActiveDayWeekAndLife()
    {
        Assert.Equal("", Play(899));
        Assert.Equal("daily 0, daily 4, daily 1", Play(1));
        Assert.Equal("lifetime 0, weekly 0, lifetime 2, lifetime 8, lifetime 4, weekly 4, lifetime 1, weekly 1", Play(900));
        Assert.Equal("", Play(5000));
    }

    /// <summary>By days after the install: when the week begins anew.</summary>
    [Theory]
    [InlineData("7", 1, 2, 3, 6, 7, 8, 13)]
    [InlineData("9", 1, 2, 9, 10)]
    public void AWeekBeginsOnTheSeventhDayOrAfterOne(string begins, params int[] days)
    {
        QelFAppInfo.GetFirstLoginTimeLong();
        var first = _game.Now;
        QelActiveUser.ClearData();
        var begun = new List<int>();
        foreach (int day in days)
        {
            QelActiveUser.updateData(100);
            int week = QelActiveUser.getWCumulativeime();
            _game.Now = first.AddDays(day);
            EsReportMgr.EsReportClearDataIfNeed();
            Assert.Equal(0, QelActiveUser.getDCumulativeime());
            if (QelActiveUser.getWCumulativeime() < week) begun.Add(day);
        }

        Assert.Equal(begins, string.Join(' ', begun));
        Assert.Equal(days.Length * 100, QelActiveUser.getLCumulativeime());
    }

    [Fact]
    public void MilestonesAreToldOnceAndOnTheFirstDayUnderTheirOwnNames()
    {
        KeyDataReportHelper.CheckToReportPaintDuration(1000);
        KeyDataReportHelper.CheckToReportPaintDuration(1250);
        _game.Now = _game.Now.AddDays(1);
        for (int i = 0; i < 4; i++) KeyDataReportHelper.CheckToReportInterstitial();
        KeyDataReportHelper.CheckToReportHintUse(2);
        Assert.Equal(
            "data_af_duration_600, data_af_duration_900, day0_af_duration_600, day0_af_duration_900, data_af_duration_1200, day0_af_duration_1200, "
            + "data_af_interstitial_1, data_af_interstitial_2, data_af_interstitial_3, data_af_hint_use_1, data_af_hint_use_2",
            string.Join(", ", QelAppLogUtil.Events.Reverse().Select(static e => e.Action)));
    }

    /// <summary>Which events went to which channel.</summary>
    private static string Play(int seconds)
    {
        int before = QelAppLogUtil.Events.Count();
        QelActiveUser.updateData(seconds);
        QelActiveUser.ActiveUserLifetime();
        return string.Join(", ", QelAppLogUtil.Events.Reverse().Skip(before).Select(static e => $"{e.Action.Replace("_active_user", "")} {e.Flags}"));
    }
}
