namespace QuietPieces.Game.Tests;

/// <summary>Somebody who clicks, drags and closes without looking. Nothing throws, and there is always a way on.</summary>
public class RestlessTests
{
    private const int Actions = 200;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void NothingBreaksUnderRestlessHands(int seed)
    {
        var random = new Random(seed);
        using var game = new HeadlessHost(new() { Start = AppEntrance.Start, Seed = seed, Profile = seed % 3 == 0 ? ScreenProfile.Phone : ScreenProfile.Tablet });
        game.Run(4);
        double lastWay = Clock.Real;
        for (int i = 0; i < Actions; i++)
        {
            if (Buttons() is { Count: > 0 } buttons)
            {
                lastWay = Clock.Real;
                if (random.Next(2) == 0) game.Click(PlaceOf(buttons[random.Next(buttons.Count)]));
            }

            Assert.True(Clock.Real - lastWay < 60, $"Nothing could be clicked for a minute, after {i} actions");
            Act(game, random);
            game.Run(random.NextSingle() * (random.Next(4) == 0 ? 4 : 0.5f));
        }
    }

    private static void Act(HeadlessHost game, Random random)
    {
        Vector2 Anywhere() => new(random.NextSingle() * Screen.Width, random.NextSingle() * Screen.Height);
        switch (random.Next(50))
        {
            case < 20:
                game.Drag(Anywhere(), Anywhere(), random.NextSingle() * 0.4f);
                break;
            case < 24:
                if (MgrUI.instance.PopCount == 0) new PuzzleHand(new Hands(game.Step), game.Run).Place(random.Next(1, 40), 0.05f);
                break;
            case < 27:
                game.Wheel(Anywhere(), random.Next(-5, 6));
                break;
            case < 30:
                game.Key(random.Next(2) == 0 ? Key.Escape : Key.MouseBack);
                break;
            case < 32:
                // With a piece in the hand.
                game.Press(Anywhere());
                game.MoveTo(Anywhere(), 0.1f);
                game.Minimise(random.NextSingle() * 20);
                break;
            case 32:
                game.Now += TimeSpan.FromDays(random.Next(1, 9));
                break;
            case 33:
                if (random.Next(2) == 0) game.Kill();
                game.Restart();
                game.Run(4);
                break;
        }
    }

    private static List<SceneObject> Buttons()
    {
        var all = new List<SceneObject>();
        foreach (var root in Scene.Roots) Collect(root, all);
        return all;
    }

    private static void Collect(SceneObject o, List<SceneObject> into)
    {
        if (!o.ActiveInScene) return;
        if (o.Get<IPointerClick>() is not null && IsOnTop(o)) into.Add(o);
        foreach (var child in o.Children) Collect(child, into);
    }

    private static bool IsOnTop(SceneObject o)
    {
        var hits = new List<Hit>();
        EventSystem.Current.RaycastAll(PlaceOf(o), hits);
        for (var at = hits.FirstOrDefault().Object; at is not null; at = at.Parent)
        {
            if (ReferenceEquals(at, o)) return true;
        }

        return false;
    }

    private static Vector2 PlaceOf(SceneObject o) => Screen.ToScreen(Vector2.Transform(o.Transform.Rect.Center, o.Transform.LocalToWorld));
}
