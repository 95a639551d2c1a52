namespace QuietPieces.Game.Tests;

public class SmokeTests
{
    [Fact]
    public void AnEmptyGameSteps()
    {
        using var game = new HeadlessHost(new());
        game.Run(0.1f);
        Assert.True(Clock.Frame > 0);
    }
}
