namespace QuietPieces.Game.Tests;

/// <summary>In a wide window pieces are sorted beside the board. No other window takes that order away.</summary>
public class WideWindowTests
{
    private const int Left = 14, Right = 20, Turned = 21;

    [Fact]
    public void APageThatCouldNotBeSetUpFollowsNoWindow()
    {
        using var game = new PuzzleGame(JigsawDifficulty.Count36);
        game.Close();
        MgrUI.instance.Push<JigsawSlide>(null, game.Record, new JigsawResource(game.Record).SetTexture(new Texture(64, 64)));
        game.Host.Run(1);
        game.Host.TakeErrors();
        game.Host.Resize(1920, 1080);
        game.Host.Run(0.5f);
        Assert.Empty(game.Host.TakeErrors());
    }

    [Fact]
    public void ANarrowWindowShowsThePiecesInsideAndAWideOneWhereTheyLay()
    {
        using var game = new PuzzleGame(JigsawDifficulty.Count36, rotate: true);
        game.Host.Resize(1920, 1080);
        Drag(game, Left, new(-900, 900));
        Drag(game, Right, new(2200, 1200));
        Drag(game, Turned, new(2000, 600));
        // Two that are joined move as one.
        foreach (int id in new[] { 0, 1 })
        {
            game.Put(id, new(-400 * id, -700));
            game.Piece(id).SetRotate(JigsawItemMeta.DirectionState.Right);
        }

        game.Drop(0, game.Piece(1).PanelPos + game.Piece(1).GetRelativePanelPos(game.Piece(0)));
        game.Host.Run(1);
        Assert.True(game.Piece(0).IsLinked());
        string wide = game.Describe();
        Assert.Equal((-900, 900), ((int)MathF.Round(game.OnScreen(Left).X), (int)MathF.Round(game.OnScreen(Left).Y)));

        game.Host.Resize(900, 1200);
        game.Host.Run(0.3f);
        EverybodyIsInSight(game);
        Assert.NotEqual(wide, game.Describe());
        game.Host.Resize(1920, 1080);
        Assert.Equal(wide, game.Describe());

        // A game that is opened writes all its pieces anew, and nobody has touched them there.
        game.Host.Resize(900, 1200);
        game.Restart();
        game.Host.Run(1);
        EverybodyIsInSight(game);
        game.Restart();
        game.Host.Run(1);
        game.Host.Resize(1920, 1080);
        Assert.Equal(wide, game.Describe());

        // What is moved or turned in the narrow window stays there; the others go back.
        game.Host.Resize(900, 1200);
        Drag(game, Left, new(500, 1000));
        game.Host.Click(game.OnScreen(Turned));
        game.Host.Run(1);
        var (moved, turned) = (game.Piece(Left).PanelPos, game.Piece(Turned).PanelPos);
        game.Restart();
        game.Host.Resize(1920, 1080);
        game.Host.Run(1);
        Assert.True(Vector2.Distance(moved, game.Piece(Left).PanelPos) < 1);
        Assert.True(Vector2.Distance(turned, game.Piece(Turned).PanelPos) < 1);
        Assert.Equal(2200, game.OnScreen(Right).X, 1.0);
    }

    [Fact]
    public void NobodyIsLostAtTheEdgeOfTheWidestWindow()
    {
        using var game = new PuzzleGame(JigsawDifficulty.Count36);
        game.Host.Resize(3840, 1080);
        Drag(game, Right, new(4300, 1200));
        float x = game.OnScreen(Right).X;
        Assert.True(x > 4000);
        game.Restart();
        game.Host.Run(1);
        Assert.Equal(x, game.OnScreen(Right).X, 1.0);
    }

    /// <summary>The table is longer there, and the board lies in its middle. What lay at its end comes into sight elsewhere.</summary>
    [Fact]
    public void ATallWindowTakesNoPieceAway()
    {
        using var game = new PuzzleGame(JigsawDifficulty.Count36);
        game.Host.Resize(1000, 1700);
        float Middle() => game.Mgr.Panel.Panel2ScreenPos(JigsawConfig.PanelSize * new Vector2(0.5f, -0.5f)).Y;
        var table = game.Mgr.Panel.GetBoundRect();
        Assert.Equal(table.Center.Y, Middle(), 1f);
        foreach (var (id, y) in new[] { (0, table.Y + 150), (Left, table.Top - 150), (Right, 1000), (Turned, 1300) }) Drag(game, id, new(700, y));
        string tall = game.Describe();

        game.Host.Resize(900, 1200);
        EverybodyIsInSight(game);
        Assert.Equal(game.Mgr.Panel.GetBoundRect().Center.Y, Middle(), 1f);
        game.Restart();
        game.Host.Run(1);
        game.Host.Resize(1000, 1700);
        Assert.Equal(tall, game.Describe());
    }

    /// <summary>In a narrow one its part does.</summary>
    [Fact]
    public void TheWholeBoardLiesInTheMiddleWhereThereIsRoom()
    {
        using var game = new PuzzleGame(JigsawDifficulty.Count144);
        game.Host.Run(0.5f);
        float Middle(float part) => game.Mgr.Panel.Panel2ScreenPos(JigsawConfig.PanelSize * new Vector2(part, 0)).X;
        Assert.Equal(Screen.Width / 2, Middle(0.25f), 1f);
        game.Host.Resize(2560, 1080);
        game.Host.Run(0.2f);
        Assert.Equal(Screen.Width / 2, Middle(0.5f), 1f);
    }

    private static void Drag(PuzzleGame game, int id, Vector2 to)
    {
        if (game.Piece(id).LocationStatus == JigsawItemMeta.LocationState.Scroll) game.Put(id, new(300, -300));
        game.Host.Run(1);
        game.Host.Drag(game.OnScreen(id), to, 0.3f);
        game.Host.Run(1);
    }

    private static void EverybodyIsInSight(PuzzleGame game)
    {
        foreach (int id in new[] { 0, Left, Right, Turned })
        {
            var place = game.OnScreen(id);
            Assert.True(place.X > 0 && place.X < Screen.Width && place.Y > 0 && place.Y < Screen.Height, $"Piece {id} lies at {place}");
        }
    }
}
