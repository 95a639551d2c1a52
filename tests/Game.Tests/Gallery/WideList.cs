namespace QuietPieces.Game.Tests;

/// <summary>What a player sees of a list of pictures, and finds under a click, in windows of several shapes.</summary>
internal static class WideList
{
    /// <summary>Ids of the pictures that can be clicked, by rows from above.</summary>
    public static string[][] Rows => [.. Cells.GroupBy(static cell => MathF.Round(cell.Transform.Position.Y, 1)).Select(static row => row.Select(IdOf).ToArray())];

    /// <summary>My Puzzles lays something over its pictures, and "See all" has smaller ones.</summary>
    private static IEnumerable<SceneObject> Cells => Hands.Seen("PictureItem").Concat(Hands.Seen("PictureEditItem"))
        .Where(static cell => MathF.Abs(cell.Transform.Rect.Width - Columns.Cell) < 1 || cell.Parent!.Get<CategoryColumnListSlideDetailViewHolder>() is not null);

    /// <summary>
    /// Moves the list, and takes the window through three shapes and back. The pictures stand in this order everywhere, the uppermost one stays in
    /// sight, and a click finds the picture that is seen there.
    /// </summary>
    public static void Check(HeadlessHost game, IEnumerable<string> order, int wide = 6, int widest = 9, int square = 4)
    {
        string clicked = "";
        PictureItemActions.BlockClick.Add(picture =>
        {
            clicked = picture.GetID();
            return true;
        });
        string[] ids = [.. order];
        // Until then the news of the story lie over a picture.
        game.RunUntil(static () => Hands.Find("**/TipsFloat/Tips")?.Get<CanvasGroup>() is not { TakesTouches: true }, 6);
        game.Resize(900, 1200);
        game.Wheel(new Vector2(Screen.Width / 2, 1000), -2.5f);
        game.Run(2);
        string[][] narrow = Rows;
        string uppermost = narrow[0][0];
        foreach (var (width, height, columns) in new[] { (1920, 1080, wide), (3440, 1440, widest), (1280, 1024, square), (900, 1200, 3) })
        {
            game.Resize(width, height);
            game.Run(1);
            string[] seen = [.. Rows.SelectMany(static row => row)];
            Assert.Equal(columns, Rows.Max(static row => row.Length));
            Assert.Equal(ids.SkipWhile(id => id != seen[0]).Take(seen.Length), seen);
            Assert.Contains(uppermost, seen);
            foreach (var cell in (SceneObject[])[Cells.First(), Cells.MaxBy(static cell => cell.Transform.Position.X)!])
            {
                game.Click(cell);
                game.Run(0.5f);
                Assert.Equal(IdOf(cell), clicked);
            }
        }

        Assert.Equal(narrow, Rows);
    }

    private static string IdOf(SceneObject cell) => (cell.Find("PictureItem") ?? cell).Part<PictureItem>().PictureMeta!.GetID();
}
