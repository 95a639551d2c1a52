namespace QuietPieces.Window.Tests;

public class TouchTests
{
    [WindowFact]
    public void PointerWheelAndKeysReachTheirTargets()
    {
        string data = Directory.CreateTempSubdirectory("quiet-pieces-window").FullName;
        try
        {
            // Wider than the screen it shows: bars of 50 at both sides.
            using var game = new WindowGame(data, "--window", "1000x1200", "--workbench", "Touch");
            game.PointInWindow(500, 600);
            Assert.Equal(new Vector2(768, 1024), Input.Pointer);
            game.PointInWindow(350, 300);
            Assert.Equal(new Vector2(512, 1536), Input.Pointer);

            game.Click("**/Button 3");
            Assert.StartsWith("Button 3: click\nButton 3: up\nButton 3: down", Told, StringComparison.Ordinal);
            game.Save("click");

            var content = Hands.Find("**/List/Content")!.Transform;
            game.Wheel(3);
            Assert.Equal(300, content.AnchoredPosition.Y, 0.5);
            game.Save("wheel");
            // Sideways it leads on as well, in a column and in a row.
            game.Wheel(1, sideways: true);
            Assert.Equal(400, content.AnchoredPosition.Y, 0.5);
            game.Wheel(-1, sideways: true);
            var list = content.Owner.GetInParents<ScrollView>()!;
            (list.Horizontal, list.Vertical, list.Movement) = (true, false, MovementKind.Free);
            game.Wheel(1, sideways: true);
            Assert.Equal(-100, content.AnchoredPosition.X, 0.5);
            game.Wheel(-1, sideways: true);
            (list.Horizontal, list.Vertical, list.Movement) = (false, true, MovementKind.Elastic);

            var middle = new Vector2(400, 1000);
            game.Point(middle);
            game.Press();
            for (int i = 1; i <= 5; i++) game.Point(middle + new Vector2(0, 60 * i));
            game.Release();
            game.Run(0.5f);
            Assert.True(content.AnchoredPosition.Y > 620, "A thrown list runs on");
            game.Save("throw");

            game.Pinch(1.2f, 1.5f);
            game.Pinch(1.5f, 1.2f);
            Assert.Equal(["0.80", "1.50", "1.25", "1.20"], Told.Split('\n').Where(static line => line.Contains("pinch Changed")).Select(static line => line[^4..]));

            int pages = 0;
            game.Hold("Next", () => (pages += Input.Down(Key.PageDown) ? 1 : 0) == 3);

            game.Click("**/Line");
            game.Type("Guten Tag");
            game.RunUntil(static () => Typed == "Guten Tag");
            foreach (string key in new[] { "Home", "Delete", "End", "BackSpace" }) game.Key(key);
            game.RunUntil(static () => Typed == "uten Ta");
            WindowGame.Copy("g <b>");
            game.Key("ctrl+v");
            game.RunUntil(static () => Typed == Label.Literal("uten Tag <b>"));
            game.Save("type");
            Assert.True(game.Colours() > 50);

            // Nothing waits below a pointer that is elsewhere.
            game.Point(Hands.Find("**/Button 3")!);
            game.PointInWindow(-100, 300);
            game.RunUntil(static () => Input.Pointer.X < -1000, 2);

            game.Resize(1, 1);
            game.Run(0.2f);
            game.Resize(700, 900);
            game.Run(0.2f);
            Assert.True(game.Colours() > 50);
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }

    private static string Typed => Hands.Find("**/Line/View/Text")!.Get<Label>()!.Text;

    private static string Told => Hands.Find("**/Told/Text")!.Get<Label>()!.Text;
}
