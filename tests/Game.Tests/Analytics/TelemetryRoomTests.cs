namespace QuietPieces.Game.Tests;

public class TelemetryRoomTests
{
    [Fact]
    public void TheRoomSendsAnEventAndDrivesDownloads()
    {
        using var server = new LocalServer(null, new ServedCollector());
        using var game = new HeadlessHost(new()
        {
            Start = () =>
            {
                QelAppCnfManager.GetInstance().FillEmpty(new() { ["ES_Report_Url"] = server.Address + "/events", ["ES_Secret"] = ServedTrial.Key });
                WorkbenchMenu.Open("Telemetry");
            },
        });
        game.Run(1);
        game.Click("**/Send an event");
        game.Await(() => server.Get<ServedCollector>().Events.Any(static e => e.Name == "workbench_event"));
        game.Click("**/Fail");
        game.Await(() => server.Get<ServedCollector>().Events.Any(static e => e.Name == "fatal_error"));
        game.Await(() => Text("Last uploads").Contains("200"));

        var test = Scene.FindComponent<DebugDownloadTest>()!;
        foreach (var (button, end) in new[] { ("Load files", "Both files are there"), ("Go on with files", "Both files are there"), ("Load pictures", "All pictures came") })
        {
            game.Click("**/" + button);
            game.Await(() => test.Progress.StartsWith(end));
        }

        string Text(string card) => string.Join(' ', game.Find("**/" + card)!.Children.Select(static c => c.Get<Label>()?.Text));
    }
}
