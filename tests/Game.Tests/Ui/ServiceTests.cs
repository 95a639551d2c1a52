namespace QuietPieces.Game.Tests;

public class ServiceTests
{
    [Theory]
    [InlineData(1, 3, 0, "0 1 2", 3)]
    [InlineData(-0.5f, -2, -1, "1 1.5", 2)]
    [InlineData(1, 0, 2, "", 2)]
    public void ATimerCallsAsOftenAsItWasAskedTo(float interval, int times, float begin, string calls, float end)
    {
        using var game = new HeadlessHost(new());
        double start = Clock.Time;
        var heard = new List<string>();
        int id = TimerMgr.Repeat(interval, () => heard.Add((Math.Round((Clock.Time - start) * 10) / 10).ToString(System.Globalization.CultureInfo.InvariantCulture)), times, begin);
        game.Run(end - 0.1f);
        Assert.NotNull(game.Find($"**/TimerMgr/{id}"));
        game.Run(0.3f);
        Assert.Null(game.Find($"**/TimerMgr/{id}"));
        Assert.Equal(calls, string.Join(' ', heard));
    }

    [Fact]
    public void TimersStopAloneOrTogetherAlsoFromTheirOwnCall()
    {
        using var game = new HeadlessHost(new());
        int calls = 0, own = 0;
        own = TimerMgr.Repeat(0.1f, () =>
        {
            calls++;
            TimerMgr.StopRepeat(own);
        }, 9);
        for (int i = 0; i < 3; i++) TimerMgr.Repeat(1, () => calls += 100, 9, 0.5f);
        game.Run(0.4f);
        Assert.Equal(1, calls);
        TimerMgr.StopRepeat(12345);
        TimerMgr.StopRepeat(-1);
        game.Run(2);
        Assert.Equal(1, calls);
    }

    [Fact]
    public void ASwitchTellsItsStateOnceAndNotWhileItIsOff()
    {
        using var game = new HeadlessHost(new());
        var toggle = ToggleController.Build(new SceneObject("Switch") { Active = false }).Get<ToggleController>()!;
        toggle.Owner.Active = true;
        var heard = new List<bool>();
        toggle.onValueChanged += heard.Add;
        game.Step();
        float on = toggle.handle.Transform.LocalPosition.X;
        toggle.Switching();
        toggle.Switching();
        game.Run(0.3f);
        Assert.Equal([false], heard);
        Assert.Equal(-on, toggle.handle.Transform.LocalPosition.X, 0.01);
        toggle.isEnable = false;
        toggle.Switching();
        game.Run(0.3f);
        Assert.Equal([false], heard);
        Assert.Equal(toggle.NoEnableBg, toggle.toggleBgImage.Color);
    }

    [Theory]
    [InlineData("de", "Hallo, du\nda")]
    [InlineData("fr", "mine")]
    public void TextsSpeakThePlayersLanguageOnceTheTablesAreThere(string language, string expected)
    {
        using var game = new TablesGame().Ship(("cms_language.csv", "id,en,de,fr\nint,text,text,text\n,,,\n7,Hi^ you\\mBye,Hallo^ du\\mda,\n")).Start(() =>
        {
            ((FakePlatform)Platform.Shell).Language = language;
            QelXMaster.SetCmsMapper(new Dictionary<string, Type> { ["cms_language"] = typeof(CmsLanguageRawMeta) });
            Assert.Equal("early", QelLanguage.GetTextWithId(7, "early"));
        });
        Assert.Equal(expected, QelLanguage.GetTextWithId(7, "mine"));
        Assert.Equal("Hi^ you\\mBye", QelLanguage.GetENTextWithId(7, ""));
        Assert.Equal("none", QelLanguage.GetTextWithId(8, "none"));
        var label = new SceneObject("Title").Text("mine", 36).With<TextLanguage>(static t => t.TextId = 7).Get<Label>()!;
        game.Host.Step();
        Assert.Equal(expected, label.Text);
    }
}
