namespace QuietPieces.Game.Tests;

/// <summary>What a computer does to a player who did nothing wrong: its clock is set, summer begins, the network is gone.</summary>
public class WeatherTests
{
    private static readonly DateTime FirstDay = new(2026, 12, 23, 20, 0, 0);

    private static (int Hints, int Pieces, int Photos, int Days) Stock => (PropCountUpdaterManager.Instance.GetLocalPropCount(PropType.Fixed),
        StarDataControl.GetStarCount(), QelPictureMetaMgr.instance.GetUserOwnPictureMetas().Count, DailyPuzzleModelControl.Instance.GetFinishedCount("December 2026"));

    /// <summary>A year ahead, and back: nothing is lost, and each of these days brings its gift.</summary>
    [Fact]
    public void AClockThatWasWrongTakesNothingAway()
    {
        using var game = new HeadlessHost(new() { Start = AppEntrance.Start, Now = FirstDay });
        AwaitHome(game);
        DailyPuzzleModelControl.Instance.TodayMeta!.PictureMeta!.SetStatus(PaintStatus.FINISHED);
        int picture = 10;
        var expected = Stock;
        foreach (int day in new[] { 0, 365, 1, 2, -400, 3 })
        {
            game.Now = FirstDay.AddDays(day);
            game.Restart();
            AwaitHome(game);
            Assert.Equal(expected with { Days = Stock.Days }, Stock);
            ActionRequest.NewRequest(UserActionType.pic_complete, PicturesGame.Picture(picture++)).Send();
            var quest = QuestSystem.Instance.Tasks[0];
            Assert.Equal((day, RequestStatus.Complete), (day, quest.Status));
            quest.ClaimAdsGift(false);
            Assert.Equal((day, expected.Hints + quest.DropCountFree), (day, Stock.Hints));
            expected = Stock;
            game.Run(2);
        }

        Assert.Equal(1, Stock.Days);
    }

    [Theory]
    [InlineData("2027-03-27T20:00:00Z")]
    [InlineData("2027-10-30T20:00:00Z")]
    public void TheNightOfTheOtherTimeIsOneNight(string evening)
    {
        // .NET ignores this variable there, and nobody travels.
        if (OperatingSystem.IsWindows()) return;
        string? zone = Environment.GetEnvironmentVariable("TZ");
        try
        {
            TimeZones.Set("Europe/Berlin");
            var at = DateTime.Parse(evening, null, System.Globalization.DateTimeStyles.AdjustToUniversal);
            using var game = new HeadlessHost(new() { Start = AppEntrance.Start, Now = at });
            AwaitHome(game);
            var days = new List<string>();
            TimeManager.Instance.Register(_ => days.Add(Clock.Now.ToString("dd HH", System.Globalization.CultureInfo.InvariantCulture)), sticky: true);
            days.Clear();
            for (int hour = 1; hour <= 48; hour++)
            {
                game.Now = at.AddHours(hour);
                game.Run(1.5f);
            }

            // Two midnights, each once.
            Assert.Equal([$"{at.AddDays(1).Day:00} 00", $"{at.AddDays(2).Day:00} 00"], days);
        }
        finally
        {
            TimeZones.Set(zone);
        }
    }

    /// <summary>The window stays open on a journey to the east. There it is tomorrow already, and tomorrow's picture waits.</summary>
    [Fact]
    public void ATravellerHasTheDayOfThePlace()
    {
        // .NET ignores this variable there, and nobody travels.
        if (OperatingSystem.IsWindows()) return;
        string? zone = Environment.GetEnvironmentVariable("TZ");
        try
        {
            TimeZones.Set("Europe/Berlin");
            using var game = new HeadlessHost(new() { Start = AppEntrance.Start, Now = FirstDay });
            AwaitHome(game);
            Environment.SetEnvironmentVariable("TZ", "Asia/Tokyo");
            game.Minimise(61);
            game.Run(2);
            Assert.Equal(FirstDay.Date.AddDays(1), DailyPuzzleModelControl.Instance.TodayMeta!.DateTime);
        }
        finally
        {
            TimeZones.Set(zone);
        }
    }

    /// <summary>Every address is set, and nobody answers.</summary>
    [Fact]
    public void WithoutANetworkEverythingCanBePlayed()
    {
        const string nobody = "http://127.0.0.1:9";
        using var game = new HeadlessHost(new()
        {
            Start = static () =>
            {
                AllOn.Start();
                OwnServer.Use(nobody);
                PimLauncherEvent.RefreshGameModuleOver.Subscribe(static () =>
                {
                    foreach (string key in new[] { "x_pic_url_release", "category_icon_url_remote", "thumbsup_service_url", "today_recommend_tag_url", "survey_question_url", "survey_image_url" })
                    {
                        GalleryGame.Set(key, nobody + "/");
                    }
                });
            },
        });
        game.Shell.Network = Reachability.None;
        AwaitHome(game);
        Assert.True(Clock.Real < 6, $"The home came after {Clock.Real:0.0} s");
        game.Click(Hands.Seen("PictureItem")[0]);
        game.RunUntil(static () => Hands.CanTouch("**/BtnStart"));
        game.Run(1);
        game.Click("**/BtnStart");
        game.RunUntil(static () => PuzzleHand.Puzzle is not null && MgrUI.instance.PopCount == 0, 5);
        game.Run(30);
        game.Restart();
        AwaitHome(game);
    }

    private static void AwaitHome(HeadlessHost game)
    {
        game.RunUntil(static () => Hands.Seen("PictureItem").Count > 0, 20);
        game.Run(1.5f);
    }
}
