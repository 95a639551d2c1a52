namespace QuietPieces.Game.Tests;

/// <summary>The board is drawn larger in a wide window. Nothing of the puzzle knows that: places, distances and flights are the same in every window.</summary>
public class WideTableTests
{
    private static readonly (int Width, int Height)[] Shapes = [(1920, 1080), (900, 1200), (3440, 1440), (1000, 1000), (1366, 768)];

    /// <summary>Half a puzzle is played wide, closed, and opened in windows of other shapes. Every piece is in reach there, and at the end lies where it was left.</summary>
    [Fact]
    public void HalfAPuzzleGoesThroughWindowsOfAllShapes()
    {
        using var game = new PuzzleGame(JigsawDifficulty.Count64);
        game.Host.Resize(1920, 1080);
        for (int id = 0; id < 24; id++) game.Put(id, game.Piece(id).AimLocalPos);
        game.Host.Run(1);
        // Beside the board, close to the corners, and where the buttons would hide them.
        Vector2[] places = [new(-1000, 2040), new(-990, 1700), new(-400, 300), new(2500, 2040), new(2560, 1500), new(2560, 1250), new(2500, 300), new(768, 900)];
        for (int i = 0; i < places.Length; i++) Carry(game, 30 + 4 * i, places[i]);
        // In a row, as one sorts them: a narrow window has all of them at the same edge.
        for (int i = 0; i < 5; i++) Carry(game, 25 + 2 * i, new(-850 + 130 * i, 1000));
        string left = game.Describe();
        foreach (var (width, height) in Shapes.Skip(1).Append(Shapes[0]))
        {
            game.Host.Resize(width, height);
            game.Host.Run(0.5f);
            EverybodyCanBeTaken(game, $"{width} x {height}");
            game.Restart();
            game.Host.Run(1);
            EverybodyCanBeTaken(game, $"{width} x {height}, opened again");
        }

        Assert.Equal(left, game.Describe());
        Assert.Equal(24, game.Mgr.FinishedCount);
    }

    /// <summary>The buttons have moved before the pieces look for a place beside them.</summary>
    [Fact]
    public void AWindowThatJumpsLeavesNoPieceBelowTheTools()
    {
        using var game = new PuzzleGame(JigsawDifficulty.Count64);
        game.Host.Resize(1920, 1080);
        game.Host.Run(0.5f);
        Carry(game, 30, new(2350, 1500));
        game.Host.Resize(1366, 868);
        game.Host.Run(0.5f);
        EverybodyCanBeTaken(game, "1366 x 868");
        var tools = CorePlayButtonLayoutManager.GetInstance(CorePlayButtonLayoutName.CorePlay)!.GetCovered(CorePlayButtonLayoutPosition.TopRight)!.Value;
        Assert.False(tools.Grow(-1).Overlaps(game.Piece(30).Pen!.GetBoundRect()));
    }

    /// <summary>A quick hand drops it at the edge of the new window while the board still grows there.</summary>
    [Fact]
    public void APieceThatIsDroppedWhileTheBoardGrowsLiesInSight()
    {
        using var game = new PuzzleGame(JigsawDifficulty.Count36);
        game.Host.Resize(900, 1200);
        game.Put(14, new(500, -500));
        game.Host.Run(1);
        game.Host.Resize(1920, 1080);
        game.Host.Press(game.OnScreen(14));
        game.Host.MoveTo(Screen.Window.Right, 500, 0.05f);
        game.Host.Release();
        game.Host.Run(1);
        Assert.True(Screen.Window.Grow(1).Contains(game.Piece(14).Pen!.GetBoundRect().Max), $"{game.Piece(14).Pen!.GetBoundRect()} in {Screen.Window}");
    }

    /// <summary>Two pieces join from the same distance of the puzzle, however many units of the screen that is.</summary>
    [Fact]
    public void PiecesJoinAndComeHomeAtAnyScale()
    {
        using var game = new PuzzleGame(JigsawDifficulty.Count36);
        foreach (var (width, height) in Shapes)
        {
            game.Host.Resize(width, height);
            float near = JigsawConfig.GetInstance().PieceCanLinkedDes;
            foreach (var (away, joins) in new[] { (1.08f, false), (0.92f, true) })
            {
                game.Put(14, new(400, -400));
                game.Put(15, new(1000, -1000));
                game.Host.Run(1);
                var beside = game.Piece(14).PanelPos + game.Piece(14).GetRelativePanelPos(game.Piece(15)) + new Vector2(0, -near * away);
                game.Host.Drag(game.OnScreen(15), game.Mgr.Panel.Panel2ScreenPos(beside), 0.2f);
                game.Host.Run(1);
                Assert.Equal((width, joins), (width, game.Piece(15).IsLinked()));
            }

            foreach (int id in new[] { 14, 15 }) game.Piece(id).SetLocationStatus(JigsawItemMeta.LocationState.Scroll);
            game.Host.Run(1);
        }
    }

    /// <summary>Every piece is taken out of the tray, carried to where its place is seen, and turned there.</summary>
    [Theory]
    [InlineData(JigsawDifficulty.Round36, true)]
    [InlineData(JigsawDifficulty.Count144, false)]
    public void AWideTableIsPlayedToItsEndByHand(JigsawDifficulty difficulty, bool rotate)
    {
        using var game = new PuzzleGame(difficulty, rotate);
        game.Host.Resize(1920, 1080);
        game.Host.Run(0.5f);
        new PuzzleHand(new Hands(game.Host.Step), game.Host.Run).Place(game.Mgr.PieceCount, 0.1f);
        game.Host.Run(3);
        Assert.True(game.Record.PictureMeta.IsPictureFinished);
    }

    /// <summary>From the tray onto the board and back, and the window changes below the hand: the piece stays in it, as large as the others.</summary>
    [Fact]
    public void APieceStaysInTheHandWhileTheWindowChanges()
    {
        using var game = new PuzzleGame(JigsawDifficulty.Count36);
        game.Host.Resize(900, 1200);
        int id = game.Mgr.Holder.GetAll()[0].GetMeta().ID;
        game.Host.Press(game.OnScreen(id));
        game.Host.MoveTo(game.OnScreen(id) + new Vector2(0, 200), 0.1f);
        var hand = new Vector2(700, 1000);
        game.Host.MoveTo(hand, 0.2f);
        game.Host.Run(0.5f);
        var held = game.OnScreen(id) - hand;
        game.Host.Resize(1920, 1080);
        var before = Shown(game, id);
        game.Host.MoveTo(new Vector2(1500, 800));
        // It comes after the hand, and doesn't jump there.
        Assert.True(Vector2.Distance(before, Shown(game, id)) < Vector2.Distance(before, game.OnScreen(id)) / 2);
        game.Host.Run(0.5f);
        Assert.True(Vector2.Distance(held * JigsawConfig.BoardScale, game.OnScreen(id) - new Vector2(1500, 800)) < 2);
        Assert.Equal(game.Piece(id).PanelSize * JigsawConfig.BoardScale, Extent(game, id), new Close(1));
        game.Host.Release();
        game.Host.Run(1);
        var place = game.OnScreen(id);
        game.Host.Press(place);
        game.Host.MoveTo(new Vector2(700, 60), 0.2f);
        game.Host.Run(0.5f);
        Assert.Equal(JigsawItemMeta.LocationState.Scroll, game.Piece(id).LocationStatus);
        Assert.InRange(Extent(game, id).Y, 195, 225);
        game.Host.Release();
    }

    /// <summary>The window may change while a hint's pieces are on their way.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AHintLandsInItsPlace(bool changes)
    {
        using var game = new PuzzleGame(JigsawDifficulty.Count36);
        game.Host.Resize(1920, 1080);
        game.Host.Run(0.5f);
        game.Mgr.Holder.SafeChangeState(JigsawPenHolder.State.UseToolAni);
        game.Host.Run(0.2f);
        if (changes) game.Host.Resize(900, 1200);
        game.Host.Run(1.5f);
        Assert.NotEmpty(game.Mgr.GetFinishedPens());
        foreach (var piece in game.Mgr.GetFinishedPens())
        {
            Assert.Equal(game.Mgr.Panel.Panel2ScreenPos(piece.AimLocalPos), game.OnScreen(piece.ID), new Close(0.5f));
            Assert.Equal(piece.PanelSize * JigsawConfig.BoardScale, Extent(game, piece.ID), new Close(1));
        }
    }

    /// <summary>The last show brings the whole picture to the middle of whatever window there is by then.</summary>
    [Fact]
    public void TheLastShowFollowsTheWindow()
    {
        using var game = new PuzzleGame(JigsawDifficulty.Count16);
        game.Host.Resize(900, 1200);
        for (int id = 0; id < 16; id++) game.Put(id, game.Piece(id).AimLocalPos);
        game.Host.RunUntil(() => game.Mgr.Panel.Panel2ScreenPos(default).X is var x && game.Mgr.StageControlLock && x > 0);
        game.Host.Run(0.6f);
        game.Host.Resize(1920, 1080);
        Rect Picture() => Rect.FromCorners(game.Mgr.Panel.Panel2ScreenPos(new Vector2(0, -1) * JigsawConfig.PanelSize), game.Mgr.Panel.Panel2ScreenPos(new Vector2(1, 0) * JigsawConfig.PanelSize));
        game.Host.Run(0.6f);
        var picture = Picture();
        Assert.Equal(Screen.Width / 2f, picture.Center.X, 1f);
        Assert.InRange(picture.Height, 1600, 1700);
        Assert.Equal(Screen.Height / 2f, picture.Center.Y, 1f);
    }

    private static Vector2 Shown(PuzzleGame game, int id) => game.Piece(id).Pen!.Container.Panel2ScreenPos(game.Piece(id).Pen!.ShownPos);

    /// <summary>As it is drawn, on the screen.</summary>
    private static Vector2 Extent(PuzzleGame game, int id)
    {
        var pen = game.Piece(id).Pen!;
        return pen.Container.Panel2ScreenPos(pen.Size) - pen.Container.Panel2ScreenPos(default);
    }

    private static void Carry(PuzzleGame game, int id, Vector2 to)
    {
        game.Put(id, new(700, -1000));
        game.Host.Run(0.4f);
        game.Host.Drag(game.OnScreen(id), to, 0.2f);
        game.Host.Run(0.4f);
    }

    private static void EverybodyCanBeTaken(PuzzleGame game, string window)
    {
        foreach (var piece in game.Mgr.GetLinkedPens().Values.SelectMany(static group => group))
        {
            bool isTaken = false;
            foreach (var aside in new Vector2[] { default, new(-0.3f, 0), new(0.3f, 0), new(0, -0.3f), new(0, 0.3f) })
            {
                game.Host.Press(game.OnScreen(piece.ID) + piece.ColliderSize * JigsawConfig.BoardScale * aside);
                isTaken |= game.Mgr.Held is { } held && held.FirstLinkMeta == piece.FirstLinkMeta;
                game.Host.Release();
                game.Host.Step();
            }

            Assert.True(isTaken, $"{window}: {piece} is out of reach at {game.OnScreen(piece.ID)}");
        }
    }
}
