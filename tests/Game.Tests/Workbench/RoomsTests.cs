namespace QuietPieces.Game.Tests;

public sealed class RoomsTests
{
    private const int MostEscapes = 3;

    /// <summary>Whatever one room has started of the game, the next stands as if it were the first.</summary>
    [Theory]
    [InlineData("Tables")]
    [InlineData("Today styles")]
    public void EveryRoomShowsSomethingAndLeadsBackToTheOthers(string first)
    {
        string? room = null;
        var faults = new List<string>();
        void Hear(LogEntry e)
        {
            if (e.Kind is LogKind.Error or LogKind.Exception) faults.Add($"{room}: {e.Text.Split('\n')[0]}");
        }

        using var game = new HeadlessHost(new()
        {
            Start = () =>
            {
                Log.Received += Hear;
                WorkbenchMenu.Open(room);
            },
        });
        foreach (string name in WorkbenchMenu.Rooms.Select(static r => r.Name).OrderByDescending(name => name == first).ToList())
        {
            game.Click("**/Filter");
            game.Type(name);
            game.Click(Hands.Seen(name).Find(static o => o.Get<RoomButton>() is not null)!);
            FollowTheHost();
            room = name;
            // One of them is the whole game.
            game.Run(name == "Visitors" ? 12 : 2);
            if (!Shows()) faults.Add($"{name}: it is empty");
            for (int i = 0; i < MostEscapes && !Hands.CanTouch("**/Rooms"); i++)
            {
                game.Key(Key.Escape);
                game.Run(1);
            }

            if (!Hands.CanTouch("**/Rooms"))
            {
                faults.Add($"{name}: it can't be left");
                break;
            }

            game.Click("**/Rooms");
            game.Run(0.5f);
            FollowTheHost();
        }

        game.TakeErrors();
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        // The one with a window begins anew, too.
        void FollowTheHost()
        {
            if (WorkbenchMenu.Next is not { } next) return;
            room = next;
            game.Restart();
        }
    }

    /// <summary>The running game has said long ago how a finished picture is shown; here nobody else does.</summary>
    [Fact]
    public void ThePagesOfTheLayoutRecorderNeedNoOtherRoom()
    {
        using var game = new HeadlessHost(new() { Start = static () => WorkbenchMenu.Open("Layout recorder") });
        game.Run(1);
        game.Click("**/Layout recorder: Well done");
        game.Run(5);
        Assert.True(Hands.CanTouch("**/Record the layout"));
        Assert.Empty(game.Caught);
    }

    /// <summary>A present flies to a tab, and "More puzzles" leads to a collection: both are known since the start of the game.</summary>
    [Fact]
    public void TheGalleryKnowsItsTabsAndWhereMorePuzzlesAre()
    {
        using var game = new HeadlessHost(new() { Start = static () => WorkbenchMenu.Open("Gallery") });
        game.Run(1);
        game.Click("**/More puzzles");
        game.Run(1);
        game.Click("**/JigsawReferralAlert(Clone)/PopupPanel/Button");
        game.Run(2);
        Assert.Equal((2, 0), (MgrUI.instance.SlideCount, MgrUI.instance.PopCount));
        game.Key(Key.Escape);
        game.Run(1);
        game.Click("**/Present");
        game.Run(2);
        var names = new List<Label>();
        game.Find("**/BonusImage(Clone)/TabBar")!.GetInChildren(names);
        Assert.Contains(names, static l => l.Text == "My Puzzles");
    }

    /// <summary>More than the bar and the paper behind it.</summary>
    private static bool Shows()
    {
        var all = new List<Graphic>();
        foreach (var root in Scene.Roots) root.GetInChildren(all);
        return all.Exists(static g => g.Owner.ActiveInScene && g.Owner.Name != "Workbench" && !g.Owner.Path.Contains("/Bar/", StringComparison.Ordinal));
    }
}
