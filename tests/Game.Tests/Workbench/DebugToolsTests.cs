using System.Text.Json;

namespace QuietPieces.Game.Tests;

public sealed class DebugToolsTests
{
    private static PlayedGame Debugging(bool phone = false) => new(phone: phone, now: new DateTime(2026, 12, 24, 9, 0, 0), debug: true);

    /// <summary>After a whole puzzle, too, there isn't one object of it.</summary>
    [Fact]
    public void APlayerHasNothingOfIt()
    {
        using var played = new PlayedGame();
        Calm.Evening();
        played.Open(QelPictureMetaMgr.instance.GetPictureMeta("1004")!, JigsawDifficulty.Count36);
        played.Place(Enumerable.Range(0, 36));
        played.Host.Run(5);
        var all = new List<Component>();
        foreach (var root in Scene.Roots) root.GetInChildren(all);
        Assert.DoesNotContain(all, static c => c.GetType().Namespace == typeof(DebugMenu).Namespace);
    }

    [Theory]
    [InlineData(false, 1336, -1948)]
    [InlineData(true, 880, -1820)]
    public void TheButtonStaysInsideAndLiesThereAgain(bool phone, float x, float y)
    {
        using var played = Debugging(phone);
        var game = played.Host;
        game.Drag("**/SwitchButton/Face", new Vector2(Screen.Width + 200, -300), 0.3f);
        game.Run(0.1f);
        var button = game.Find("**/SwitchButton")!.Transform;
        Assert.Equal((new Vector2(x, y), x, y), (button.AnchoredPosition, QelPreferences.GetFloat("DebugSwitchButtonPosX"), QelPreferences.GetFloat("DebugSwitchButtonPosY")));

        // Its grid opens towards the middle, and every button of it is inside.
        game.Click("**/SwitchButton/Face");
        game.Run(0.1f);
        string[] names = ["Everything", "Log", "Events", "Sounds", "Tables", "Adverts", "Triggers", "Report", "Alerts", "Toasts"];
        Assert.All(names, static name => Assert.True(Hands.CanTouch("**/SwitchButton/Buttons/" + name), name));
        game.Click("**/SwitchButton/Buttons/Everything");
        game.Run(0.1f);
        Assert.True(DebugMenu.IsListed);
        game.Type("finish");
        Assert.True(Hands.CanTouch("**/Viewport/Content/Wallpaper"));
        Assert.False(Hands.CanTouch("**/Viewport/Content/Weeks"));
    }

    [Fact]
    public void AReportHoldsWhatWasTypedAndCanBeWrittenAgain()
    {
        using var played = Debugging();
        var game = played.Host;
        game.Click("**/SwitchButton/Face");
        game.Run(0.1f);
        game.Click("**/SwitchButton/Buttons/Report");
        game.Run(1);
        Fill("Summary", "He said \"DES\"");
        Fill("Description", "One\nP2 two");
        string reports = Path.Combine(game.Shell.DataFolder, "reports");
        // A file is in the way.
        File.WriteAllText(reports, "");
        game.Click("**/JiraPanel(Clone)/Send/Report");
        Assert.Equal("Not written", game.Find("**/JiraPanel(Clone)/Key")!.Get<Label>()!.Text);
        File.Delete(reports);
        game.Run(1);
        game.Click("**/JiraPanel(Clone)/Send/Report");
        string folder = Assert.Single(Directory.GetDirectories(reports));
        var report = JsonSerializer.Deserialize<IssueField>(File.ReadAllText(Path.Combine(folder, "report.json")))!;
        Assert.Equal(("He said \"DES\"", "One\nP2 two", "P2"), (report.Summary, report.Description, report.Priority));
        Assert.True(File.Exists(Path.Combine(folder, "screen.png")) && File.Exists(Path.Combine(folder, "log.txt")));

        void Fill(string field, string text) => game.Find("**/JiraPanel(Clone)/" + field)!.Get<TextField>()!.Text = text;
    }

    [Fact]
    public void ATrackerGivesItsListsAndAnErrorPageLeavesTheFields()
    {
        const string api = "https://tracker.example/rest/api/2/";
        const string people = api + "user/assignable/multiProjectSearch?projectKeys=QP&username=ann", versions = api + "project/QP/versions", priorities = api + "priority";
        using var played = Debugging();
        var game = played.Host;
        File.WriteAllText(Path.Combine(game.Shell.DataFolder, "tracker.json"), """{ "address": "https://tracker.example", "account": "ann", "project": "QP" }""");
        game.Web[people] = Answer("""[{ "name": "ann" }, { "name": "bob" }]""");
        game.Web[versions] = Answer("<html>Try again later</html>");
        game.Web[priorities] = Answer("""[{ "name": "P1" }, { "name": "later" }, { "name": "P2" }]""");
        Assert.Equal((false, "The tracker gave no lists"), Open());
        game.Web[versions] = Answer($$"""[{ "name": "a-{{QelFAppInfo.GetAppVer()}}" }, { "name": "b-{{QelFAppInfo.GetAppVer()}}" }, { "name": "a-99.0.0" }]""");
        Assert.Equal((true, ""), Open());
        Assert.Equal(["b-" + QelFAppInfo.GetAppVer(), "P1"], new[] { "Version", "Priority" }.Select(name => game.Find($"**/JiraPanel(Clone)/{name}/Area/List")!.Get<DropDown>()!.SelectedText));
        Assert.Equal(2, JiraReporterControl.Instance.PriorityMetas.Count);

        static WebAnswer Answer(string text) => new(System.Text.Encoding.UTF8.GetBytes(text));

        (bool Lists, string Said) Open()
        {
            if (MgrUI.instance.PopCount > 0) game.Key(Key.Escape);
            game.Run(1);
            MgrUI.instance.Push<JiraReporterUI>();
            game.Run(1.5f);
            return (game.Find("**/JiraPanel(Clone)/Assignee/Area/List")!.Active, game.Find("**/JiraPanel(Clone)/Response")!.Get<Label>()!.Text);
        }
    }

    /// <summary>Two of four calls are taken back at once; alerts that don't exist say so.</summary>
    [Fact]
    public void TriggersWriteTheirLines()
    {
        using var played = Debugging();
        var game = played.Host;
        var lines = new List<string>();
        void Hear(LogEntry e) => lines.Add(e.Text);
        Log.Received += Hear;
        var calls = Scene.FindComponent<DebugShowAdPopup>()!;
        calls.DebugTriggerQelCoroutine();
        calls.DebugTriggerStopQelCoroutine();
        game.Run(4);
        Assert.Equal(["【Test】-23-NoRefs- Coroutine action", "【Test】221 Coroutine action 10"], lines.Where(static l => l.Contains("【Test】", StringComparison.Ordinal)));

        lines.Clear();
        foreach (int choice in new[] { 3, 5 })
        {
            game.Click("**/SwitchButton/Face");
            game.Run(0.1f);
            game.Click("**/SwitchButton/Buttons/Alerts");
            game.Run(0.1f);
            game.Find("**/DebugShowAlertUI/Dropdown")!.Get<DropDown>()!.Selected = choice;
            game.Click("**/DebugShowAlertUI/EnterBtn");
            game.Run(0.5f);
        }

        Log.Received -= Hear;
        Assert.Equal(2, lines.Count(static l => l.Contains("The Alert Type is not exist!", StringComparison.Ordinal)));
        Assert.Equal(0, MgrUI.instance.PopCount);
    }

    /// <summary>What a developer answers isn't the player's answer.</summary>
    [Fact]
    public void ASurveyThatWasTriedIsStillToCome()
    {
        using var played = Debugging();
        var game = played.Host;
        var surveys = UserSurveyMgr.Instance;
        bool wasOn = surveys.IsOn;
        DebugMenu.Visit(DebugMenu.Lines().First(static line => line.Name == "Survey"));
        game.Run(2);
        surveys.SaveCurrentSurveyStatus("10001", UserSurveyStatus.FlexibleQuestionFinish);
        // It asks first, and waits for the answer.
        game.Key(Key.Escape);
        game.Run(2);
        Assert.True(MgrUI.instance.CurTopSlide is UISlideUserSurvey && Hands.Said("Sure you want to leave?") is not null);
        for (int i = 0; i < 3 && !DebugMenu.IsListed; i++)
        {
            game.Key(Key.Escape);
            game.Run(2);
        }

        Assert.Equal((true, wasOn, UserSurveyStatus.Unknown), (DebugMenu.IsListed, surveys.IsOn, surveys.GetCurrentSurveyStatus("10001")));
    }
}
