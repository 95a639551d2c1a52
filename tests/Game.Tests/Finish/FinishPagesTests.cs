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
    public void AReplayShowsPiecesAndThePageThatClosesMeanwhileFreesItsPicture()
    {
        using var played = new PlayedGame();
        var game = played.Host;
        FinishPagesRoom.Doors().First(static door => door.Name == "Wave, with replay").Open();
        game.RunUntil(static () => Hands.Find("**/BackAnimationPanel") is not null);
        game.Run(3.4f);
        Assert.False(Hands.CanTouch("**/MultifunctionButton"));
        game.RunUntil(static () => Hands.CanTouch("**/MultifunctionButton"), 0.6f);
        var pieces = game.Find("**/Review/Pieces")!.Get<JigsawPiecesImage>()!;
        game.RunUntil(() => pieces.Cuts == 1);
        Assert.NotNull(PieceSheet.Of(pieces.Material));
        var picture = game.Find("**/PlayHistoryBackPanelTag1")!.Get<PlayHistoryBackPanel>()!.GetHistoryRawImag().Sprite!.Texture;
        game.Click("**/MultifunctionButton");
        game.Click(new Vector2(Screen.Width / 2f, Screen.Height - 150));
        game.RunUntil(static () => MgrUI.instance is { SlideCount: 1, PopCount: 0 });
        game.Run(1);
        Assert.True(picture == null);
    }

    [Fact]
    public void TheWavesKeepTheirTime()
    {
        Assert.Equal([0.511f, 0.962f, 0], new[] { 0.15f, 0.45f, 0.6f }.Select(static t => MathF.Round(CompleteShaderScript.FirstWaveProgress(t), 3)));
        Assert.Equal([0, 0.460f, 0.981f, 1], new[] { 2.6f, 2.7f, 3, 3.1f }.Select(static t => MathF.Round(CompleteShaderScript.LastWaveProgress(t), 3)));
    }
}
