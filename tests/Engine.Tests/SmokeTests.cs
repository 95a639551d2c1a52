namespace QuietPieces.Engine.Tests;

public class SmokeTests
{
    [Fact]
    public void AnEmptyGameStepsAndEnds()
    {
        using var game = new HeadlessHost(new());
        game.Run(0.5f);
        Assert.Equal(30, Clock.Frame);
    }
}
