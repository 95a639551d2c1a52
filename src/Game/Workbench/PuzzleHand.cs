namespace QuietPieces.Game.Workbench;

/// <summary>Plays the puzzle on the page as a person does, piece by piece. For the tour and for tests.</summary>
public sealed class PuzzleHand(Hands hands, Action<float> rest)
{
    private const float Glance = 0.1f;
    private const float Turn = JigsawItemMeta.RotateTime + 0.05f;

    /// <summary>Of the page that is open; null behind the last piece.</summary>
    public static JigsawMetaMgr? Puzzle => Scene.FindComponent<JigsawSlide>()?.MetaMgr;

    public void Place(int pieces, float seconds = 0.3f)
    {
        for (int i = 0; i < pieces && Puzzle is { } puzzle && puzzle.GetUnFinishPiece().Count > 0; i++) PlaceOne(puzzle, seconds);
    }

    /// <summary>The foremost piece of the tray comes to its place, and is turned there until it fits.</summary>
    private void PlaceOne(JigsawMetaMgr puzzle, float seconds)
    {
        // A part that is complete lights up first, and the next one comes.
        for (int i = 0; i < 100 && (puzzle.StageControlLock || puzzle.Holder.GetAll().Length == 0); i++) rest(Glance);
        if (puzzle.Holder.GetAll() is not [var pen, ..]) return;
        var piece = pen.GetMeta();
        var from = PlaceOf(piece);
        hands.Press(from);
        // Sideways it would be the tray that moves.
        hands.MoveTo(from + new Vector2(0, 300), seconds / 3);
        hands.MoveTo(puzzle.Panel.Panel2ScreenPos(piece.AimLocalPos), seconds);
        hands.Release();
        rest(Glance);
        for (int i = 0; i < JigsawItemMeta.RotateOrderLenght && !piece.IsRight && !piece.Finished; i++)
        {
            hands.Click(PlaceOf(piece));
            rest(Turn);
        }

        rest(Glance);
    }

    private static Vector2 PlaceOf(JigsawItemMeta piece) => piece.Pen!.Container.Panel2ScreenPos(piece.Pen.LocalPos);
}
