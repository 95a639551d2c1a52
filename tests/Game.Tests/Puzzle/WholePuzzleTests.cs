namespace QuietPieces.Game.Tests;

/// <summary>Plays puzzles to their end by chance: drops, turns, hints, clearings, and every way to stop in between.</summary>
public class WholePuzzleTests
{
    [Theory]
    [InlineData(JigsawDifficulty.Count16, true, 1)]
    [InlineData(JigsawDifficulty.Count36, false, 2)]
    [InlineData(JigsawDifficulty.Count64, true, 3)]
    [InlineData(JigsawDifficulty.Count144, true, 4)]
    public void NoPieceIsEverLost(JigsawDifficulty difficulty, bool rotate, int seed)
    {
        using var game = new PuzzleGame(difficulty, rotate, seed: seed);
        var chance = new Random(seed);
        game.Host.Step();
        for (int turn = 0; !game.Record.PictureMeta.IsPictureFinished; turn++)
        {
            Assert.True(turn < 20_000, "The puzzle never ends");
            if (chance.Next(40) == 0) StopAndGoOn(game, chance.Next(3));
            else Play(game, chance);
            if (chance.Next(3) == 0) game.Host.Step();
        }

        Assert.Equal(game.Mgr.PieceCount, game.Mgr.FinishedCount);
        Assert.Equal(game.Mgr.PieceCount, JigsawRepository.GetUserFinishPieces());
        game.Restart();
        Assert.Equal(game.Mgr.PieceCount, game.Mgr.FinishedCount);
        Assert.Equal(game.Mgr.PieceCount, JigsawRepository.GetUserFinishPieces());
    }

    private static void Play(PuzzleGame game, Random chance)
    {
        var open = game.Mgr.GetUnFinishPiece();
        if (open.Count == 0 || game.Mgr.StageControlLock)
        {
            game.Host.Run(0.5f);
            return;
        }

        var piece = open[chance.Next(open.Count)];
        switch (chance.Next(12))
        {
            case 0 when game.Mgr.CanUseProp(PropType.Fixed):
                game.Mgr.Holder.SafeChangeState(JigsawPenHolder.State.UseToolAni);
                game.Host.Run(0.8f);
                break;
            case 1:
                game.Mgr.ClearMetaToView();
                break;
            case < 5 when piece.LocationStatus == JigsawItemMeta.LocationState.PanelNotFinished:
                piece.TryRotate();
                game.Mgr.CheckAfterTurn(piece);
                game.Host.Run(0.4f);
                break;
            default:
                var size = JigsawConfig.PanelSize;
                var place = chance.Next(2) == 0 ? piece.AimLocalPos + new Vector2(chance.Next(-20, 20), chance.Next(-20, 20))
                    : new Vector2(chance.NextSingle() * size.X, -chance.NextSingle() * size.Y);
                piece.SetLocationStatus(JigsawItemMeta.LocationState.PanelNotFinished);
                game.Mgr.Panel.SetPenPosWithClamp(piece.Pen!, place);
                game.Mgr.Refresh(piece);
                break;
        }
    }

    /// <summary>Closes the page, the window or the process. Everything lies as it was.</summary>
    private static void StopAndGoOn(PuzzleGame game, int how)
    {
        game.Host.Step();
        if (game.Record.PictureMeta.IsPictureFinished || game.Mgr.StageControlLock) return;
        string before = game.Describe();
        if (how == 0)
        {
            game.Close();
            game.Open();
        }
        else if (how == 1)
        {
            game.Restart();
        }
        else
        {
            game.Host.Kill();
            game.Restart();
        }

        game.Host.Step();
        Assert.Equal(before, game.Describe());
    }
}
