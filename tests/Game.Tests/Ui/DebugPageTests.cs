namespace QuietPieces.Game.Tests;

public class DebugPageTests
{
    [Fact]
    public void AnEventIsRaisedWithWhatWasTyped()
    {
        using var game = new HeadlessHost(new() { Start = static () => WorkbenchMenu.Open("Sounds and events") });
        var heard = new List<int>();
        GlobalVariable.Load<ShareEvent<int>>("An event of numbers")!.Subscribe(heard.Add);
        game.Click("**/Events of the bus");
        game.Run(2);
        foreach (string typed in new[] { "12", "abc" })
        {
            game.Click("**/An event of numbers");
            game.Run(0.1f);
            game.Type(typed);
            game.Run(0.1f);
            game.Click("**/Raise");
            game.Run(0.1f);
        }

        Assert.Equal([12, 0], heard);
        game.Click("**/DebugEventUi(Clone)/Back");
        game.Run(1);
        game.Click("**/Sounds by key");
        game.Run(1);
        game.Click("**/zun thumbs up");
        game.Click("**/Play");
        game.Run(0.1f);
    }
}
