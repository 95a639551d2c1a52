namespace QuietPieces.Game.Workbench;

/// <summary>Plays the puzzle on the page as a person does, piece by piece. For the tour and for tests.</summary>
public sealed class PuzzleHand(Hands hands, Action<float> rest)
{
    private const float Glance = 0.1f;
    private const float BoardMoves = 0.6f;
    private const float Turn = JigsawItemMeta.RotateTime + 0.05f;

    /// <summary>Of the page that is open; null behind the last piece.</summary>
    public static JigsawMetaMgr? Puzzle => Scene.FindComponent<JigsawSlide>()?.MetaMgr;

    public void Place(int pieces, float seconds = 0.3f)
    {
        if (Puzzle is not { } puzzle) return;
        int goal = Math.Min(puzzle.PieceCount, puzzle.FinishedCount + pieces);
        // A hand may miss, and the page may close.
        for (int tries = 2 * pieces; tries > 0 && puzzle.FinishedCount < goal && ReferenceEquals(puzzle, Puzzle); tries--) PlaceOne(puzzle, seconds);
    }

    /// <summary>The foremost piece of the tray comes to its place, and is turned there until it fits. Then those that lie about.</summary>
    private void PlaceOne(JigsawMetaMgr puzzle, float seconds)
    {
        if (puzzle.StageControlLock)
        {
            // A part that is complete lights up first. Then the board moves on to the next one.
            for (int i = 0; i < 100 && puzzle.StageControlLock; i++) rest(Glance);
            rest(BoardMoves);
        }

        if ((puzzle.Holder.GetAll().FirstOrDefault()?.GetMeta() ?? puzzle.GetUnFinishPiece().FirstOrDefault()) is not { } piece) return;
        var from = PlaceOf(piece);
        hands.Press(from);
        // Sideways it would be the tray that moves.
        hands.MoveTo(from + new Vector2(0, 300), seconds / 3);
        hands.MoveTo(puzzle.Panel.Panel2ScreenPos(piece.AimLocalPos), seconds);
        hands.Release();
        rest(Glance);
        for (int i = 0; i < JigsawItemMeta.RotateOrderLenght && piece is { Pen: not null, IsRight: false, Finished: false }; i++)
        {
            hands.Click(PlaceOf(piece));
            rest(Turn);
        }

        rest(Glance);
    }

    private static Vector2 PlaceOf(JigsawItemMeta piece) => piece.Pen!.Container.Panel2ScreenPos(piece.Pen.LocalPos);
}
