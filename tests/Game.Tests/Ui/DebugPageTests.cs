namespace QuietPieces.Game.Tests;

public class DebugPageTests
{
    [Fact]
    public void AnEventIsRaisedWithWhatWasTyped()
    {
        using var game = new HeadlessHost(new() { Start = static () => WorkbenchMenu.Open("Sounds and events") });
        List<object> heard = [];
        GlobalVariable.Load<ShareEvent<int>>("!Number")!.Subscribe(n => heard.Add(n));
        GlobalVariable.Load<ShareEvent>("!Plain")!.Subscribe(() => heard.Add("plain"));
        GlobalVariable.Load<ShareEvent<string[]>>("!Texts")!.Subscribe(heard.AddRange);
        game.Click("**/Events of the bus");
        game.Run(2);
        // The list stands at its first event.
        foreach (string typed in new[] { "12", "a" })
        {
            Type(typed);
            Raise();
        }

        game.Click("**/!Texts");
        game.Run(0.5f);
        Type("|two");
        Raise();
        game.Click("**/!Plain");
        game.Run(0.5f);
        Assert.False(Hands.Find("**/DebugEventUi(Clone)/Value")!.Active);
        Raise();
        Assert.Equal([12, 0, "12a", "two", "plain"], heard);
        game.Click("**/DebugEventUi(Clone)/Buttons/Back");
        game.Run(1);
        game.Click("**/Sounds by key");
        game.Run(1);
        game.Click("**/zun thumbs up");
        game.Click("**/Play");
        game.Run(0.1f);

        void Type(string text)
        {
            game.Click("**/DebugEventUi(Clone)/Value");
            game.Run(0.1f);
            game.Type(text);
            game.Run(0.1f);
        }

        void Raise()
        {
            game.Click("**/Buttons/Raise");
            game.Run(0.1f);
        }
    }

    [Fact]
    public void WithoutAnyEventTheListIsEmpty()
    {
        using var game = new HeadlessHost(new());
        var strip = UiStage.Root().Child("Selector").Size(1000, 900);
        GlobalVariable.OnRuntimeInit();
        var selector = DebugEventSelector.Build(strip);
        game.Step();
        game.Click(selector);
        game.Wheel(selector, -1);
        game.Run(0.5f);
        Assert.Equal((0, -1), (selector.Views.Count, selector.TargetIndex));
    }
}
