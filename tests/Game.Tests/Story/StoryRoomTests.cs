using QuietPieces.Game.Workbench;

namespace QuietPieces.Game.Tests;

public sealed class StoryRoomTests : IDisposable
{
    private readonly HeadlessHost _game = new(new() { Start = static () => WorkbenchMenu.Open("Story") });

    public StoryRoomTests() => _game.Run(1.5f);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void ASceneOpensFromNothingAndEscapeLeadsBack()
    {
        _game.Shell.Network = Reachability.None;
        _game.Click("**/Open 102");
        _game.Run(0.1f);
        Assert.Equal("Chapter 2", _game.Find("**/txt_Chapter_Ing")!.Get<Label>()!.Text);
        _game.RunUntil(static () => MgrUI.instance.GetTopSlide() is RGSceneBinderSlide, 10);
        _game.Run(2);
        // The first one ends the talk at the entrance.
        _game.Key(Key.Escape);
        _game.Run(2);
        _game.Key(Key.Escape);
        _game.Run(2);
        Assert.Equal(1, MgrUI.instance.SlideCount);
    }
}
