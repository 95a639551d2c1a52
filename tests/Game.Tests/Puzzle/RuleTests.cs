namespace QuietPieces.Game.Tests;

public class RuleTests
{
    [Fact]
    public void ANewPuzzleBeginsInTheTray()
    {
        using var game = new PuzzleGame(JigsawDifficulty.Count16, rotate: true);
        Assert.All(Enumerable.Range(0, 16).Select(game.Piece), piece => Assert.Equal(JigsawItemMeta.LocationState.Scroll, piece.LocationStatus));
        Assert.DoesNotContain(Enumerable.Range(0, 16).Select(game.Piece), piece => piece.Direct == JigsawItemMeta.DirectionState.Top);
        game.Host.Run(0.1f);
    }

    /// <summary>Without the shipped settings a whole cell is near enough.</summary>
    [Theory]
    [InlineData(268.7f, true)]
    [InlineData(268.9f, false)]
    public void NeighboursJoinWithinTheLinkDistance(float x, bool joins)
    {
        using var game = new PuzzleGame(JigsawDifficulty.Count100);
        game.Put(44, default);
        game.Put(45, new(x, 0));
        Assert.Equal(joins, game.Piece(45).IsLinked());
        game.Host.Run(1);
        if (joins) Assert.Equal(134.4f, game.Piece(45).PanelPos.X - game.Piece(44).PanelPos.X, 0.01f);
    }
}
