namespace QuietPieces.Game.Tests;

/// <summary>Both families of pages behind a finished picture.</summary>
public sealed class FinishPagesTests
{
    private static readonly string[] WaysOut = ["**/ContinueBtn", "**/CloseBtn", "**/MultifunctionButton", "**/TopCloseButton", "**/ContinueButton"];

    [Fact]
    public void EveryPageOfTheRoomOpensAndLeavesNothingBehind()
    {
        using var played = new PlayedGame();
        var game = played.Host;
        foreach (var (_, open) in FinishPagesRoom.Doors())
        {
            open();
            game.Run(4);
            // Some go by themselves.
            if (WaysOut.FirstOrDefault(Hands.CanTouch) is { } way) game.Click(way);
            game.RunUntil(static () => MgrUI.instance is { SlideCount: 1, PopCount: 0 });
            game.Run(1);
            Assert.Null(game.Find("**/BackAnimationPanel"));
        }
    }

    [Fact]
    public void TheWavesKeepTheirTime()
    {
        Assert.Equal([0.511f, 0.962f, 0], new[] { 0.15f, 0.45f, 0.6f }.Select(static t => MathF.Round(CompleteShaderScript.FirstWaveProgress(t), 3)));
        Assert.Equal([0, 0.460f, 0.981f, 1], new[] { 2.6f, 2.7f, 3, 3.1f }.Select(static t => MathF.Round(CompleteShaderScript.LastWaveProgress(t), 3)));
    }
}
