namespace QuietPieces.Game.Tests;

/// <summary>A large puzzle is played over several days. What lay there already is part of the picture all the same.</summary>
public class SittingsTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void TheWholePictureShowsAtItsEnd(int leftForTheLastDay)
    {
        using var game = new PuzzleGame(JigsawDifficulty.Count144);
        game.Host.Step();
        foreach (int id in Enumerable.Range(0, 144 - leftForTheLastDay)) game.Piece(id).SetLocationStatus(JigsawItemMeta.LocationState.PanelFinished);
        game.Host.Step();
        game.Host.Kill();
        game.Restart();
        game.Host.Run(0.5f);
        if (leftForTheLastDay > 0) game.Put(143, game.Piece(143).AimLocalPos);
        game.Host.Run(1.5f);
        Assert.DoesNotContain(Enumerable.Range(0, 144), static id => JigsawPenDisplayManager.Instance.GetAlpha(id) < 1);
    }

    /// <summary>Between the tools, too.</summary>
    [Fact]
    public void TheFinishedPartIsSeenUpToTheWindowsEdge()
    {
        using var game = new PuzzleGame(JigsawDifficulty.Count144);
        game.Host.Step();
        foreach (int id in Enumerable.Range(0, 72)) game.Piece(id).SetLocationStatus(JigsawItemMeta.LocationState.PanelFinished);
        game.Host.Run(5);
        game.Restart();
        game.Host.Run(1);
        var seen = Screen.Window;
        var pieces = Enumerable.Range(0, 72).Select(id => game.Piece(id).Pen!).Where(pen => pen.GetRect(viewBox: false).Overlaps(seen)).ToArray();
        Assert.NotEmpty(pieces);
        Assert.DoesNotContain(pieces, static pen => pen.IsViewEmpty);
    }
}
