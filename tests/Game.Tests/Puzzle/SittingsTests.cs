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

    /// <summary>A pressed picture lets the board show through, and half of it leaves the window while the board moves on to the next part.</summary>
    [Fact]
    public void ItDoesThoughAClickMeetsItOnItsWay()
    {
        using var game = new PuzzleGame(JigsawDifficulty.Count144);
        game.Host.Run(0.5f);
        foreach (int id in game.Mgr.Fragment!.GetMetaIDs()) game.Put(id, game.Piece(id).AimLocalPos);
        game.Host.RunUntil(() => game.Mgr.Fragment!.Index == 1);
        game.Host.Run(0.25f);
        game.Host.Press(game.OnScreen(40));
        game.Host.Run(0.1f);
        Assert.True(game.Piece(40).Pen!.Alpha < 1);
        game.Host.Release();
        game.Host.Run(1);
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

    /// <summary>In rows, in corners and around a hole, upright or turned.</summary>
    [Theory]
    [InlineData(JigsawItemMeta.DirectionState.Right)]
    [InlineData(JigsawItemMeta.DirectionState.Top)]
    public void WhatWasJoinedIsJoinedTheNextDay(JigsawItemMeta.DirectionState turn)
    {
        using var game = new PuzzleGame(JigsawDifficulty.Count100, rotate: true);
        game.Host.Step();
        int[][] groups = [[12, 13, 22, 23], [16, 17, 18, 28, 38, 37, 36, 26], [51, 61, 71, 72, 73, 63, 53, 54, 55, 65], [88, 78, 77, 67, 68, 58]];
        for (int i = 0; i < groups.Length; i++) Join(game, groups[i], new(350 + i % 2 * 500, -350 - i / 2 * 500), turn);
        Assert.All(groups, group => Assert.Equal(group.Length, game.Piece(group[0]).GetLinkedMetas().Length));
        string before = game.Describe();
        game.Restart();
        Assert.Equal(before, game.Describe());
    }

    /// <summary>Between two that lie a little apart. The larger group stays where it is.</summary>
    [Fact]
    public void APieceJoinsAllThatLieNearAndNothingMovesTheNextDay()
    {
        using var game = new PuzzleGame(JigsawDifficulty.Count100);
        game.Host.Step();
        Join(game, [44, 54], new(600, -600));
        var (left, place) = (game.Piece(44), game.Piece(44).PanelPos);
        foreach (var (id, aside) in new[] { (46, 30), (45, 15) })
        {
            game.Piece(id).SetLocationStatus(JigsawItemMeta.LocationState.PanelNotFinished);
            game.Drop(id, left.PanelPos + left.GetRelativePanelPos(game.Piece(id)) + new Vector2(aside, aside));
        }

        Assert.Equal((4, place), (left.GetLinkedMetas().Length, left.PanelPos));
        string before = game.Describe();
        game.Restart();
        Assert.Equal(before, game.Describe());
    }

    /// <summary>An older game may have left others near it that fit, too.</summary>
    [Fact]
    public void WhatOnlyLiesNearTakesNoPieceOutOfItsGroup()
    {
        using var game = new PuzzleGame(JigsawDifficulty.Count100);
        game.Host.Step();
        Join(game, [45, 55], new(600, -600));
        foreach (var (id, aside) in new[] { (46, 105), (44, 210) })
        {
            game.Piece(id).SetLocationStatus(JigsawItemMeta.LocationState.PanelNotFinished);
            game.Piece(id).SetPanelPos(game.Piece(45).PanelPos + game.Piece(45).GetRelativePanelPos(game.Piece(id)) + new Vector2(aside, 0));
        }

        game.Restart();
        Assert.Contains(game.Piece(55), game.Piece(45).GetLinkedMetas());
    }

    private static void Join(PuzzleGame game, int[] pieces, Vector2 at, JigsawItemMeta.DirectionState turn = JigsawItemMeta.DirectionState.Right)
    {
        var first = game.Piece(pieces[0]);
        foreach (int id in pieces)
        {
            var piece = game.Piece(id);
            piece.SetLocationStatus(JigsawItemMeta.LocationState.PanelNotFinished);
            piece.SetRotate(turn);
            game.Drop(id, id == pieces[0] ? at : first.PanelPos + first.GetRelativePanelPos(piece));
        }
    }
}
