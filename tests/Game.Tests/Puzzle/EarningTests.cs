namespace QuietPieces.Game.Tests;

public class EarningTests
{
    /// <summary>A part's pieces count when its last one is home. Whatever ends the game before that, they count once.</summary>
    [Fact]
    public void NoPartIsLostAndNoneCountsTwice()
    {
        using var game = new PuzzleGame(JigsawDifficulty.Count144);
        int expected = 0;
        foreach (var part in game.Mgr.DifficultyInfo.GetAllFragment())
        {
            Fill(game, part);
            Assert.Equal(expected, JigsawRepository.GetUserFinishPieces());
            game.Host.Step();
            game.Host.Kill();
            game.Restart();
            Assert.Equal(expected += 36, JigsawRepository.GetUserFinishPieces());
            game.Restart();
            Assert.Equal(expected, JigsawRepository.GetUserFinishPieces());
        }

        Assert.Equal(144, expected);
    }

    /// <summary>Without the number, a saved game has had what it shows. A new game of the same picture brings its pieces again.</summary>
    [Fact]
    public void AnOlderGameGetsNothingNewAndANewOneEverything()
    {
        using var game = new PuzzleGame(JigsawDifficulty.Count144);
        var first = game.Mgr.DifficultyInfo.GetAllFragment()[0];
        Fill(game, first);
        game.Host.Step();
        game.Host.Kill();
        game.Host.Restart();
        QelPreferences.DeleteKey(JigsawDataStorage.CreditedPartsKey(game.Record));
        game.Open();
        Assert.Equal(0, JigsawRepository.GetUserFinishPieces());

        game.Close();
        JigsawDataStorage.DeleteData(game.Record);
        game.Open();
        Fill(game, first);
        game.Host.Run(1);
        Assert.Equal(36, JigsawRepository.GetUserFinishPieces());
    }

    /// <summary>The last piece still flies home from beside its place.</summary>
    private static void Fill(PuzzleGame game, JigsawDifficultyFragment part)
    {
        var ids = part.GetMetaIDs();
        foreach (int id in ids) game.Put(id, game.Piece(id).AimLocalPos + (id == ids[^1] ? new Vector2(30, 0) : Vector2.Zero));
        Assert.True(game.Piece(ids[^1]).Finished);
    }
}
