namespace QuietPieces.Game.Tests;

public class DifficultyTests
{
    private const string Preferred = "JigsawDifficultPrefer";

    private static HeadlessHost Home()
    {
        var game = new HeadlessHost(new() { Start = AppEntrance.Start });
        game.RunUntil(static () => MgrUI.instance.inited && MgrUI.instance.SlideCount == 1 && QelNavigationSingle.singleton().GetCurrentPageName() == PageSourceType.Today, 20);
        game.Run(1);
        return game;
    }

    private static T Tap<T>(HeadlessHost game, PictureMeta picture) where T : BaseUI
    {
        PictureItemActions.OnPictureClick(picture, new ItemSource(PageSourceType.Today), true, null);
        game.RunUntil(static () => MgrUI.instance.CurTopSlide is T);
        game.Run(1.5f);
        return (T)MgrUI.instance.CurTopSlide!;
    }

    private static void Choose(HeadlessHost game, JigsawDifficulty difficulty)
    {
        var wheel = game.Find("**/Selector")!.Get<JigsawSelectorControl>()!;
        wheel.SetDifficulty(difficulty);
        wheel.Refresh();
        game.Run(1);
    }

    private static void Play(HeadlessHost game)
    {
        game.Click("**/BtnStart");
        game.RunUntil(static () => MgrUI.instance.CurTopSlide is JigsawSlide && MgrUI.instance.PopCount == 0, 20);
        game.Run(1);
    }

    private static void Leave(HeadlessHost game)
    {
        game.Key(Key.Escape);
        game.RunUntil(static () => MgrUI.instance.SlideCount == 1);
        game.Run(1);
    }

    private static JigsawMetaMgr Running => ((JigsawSlide)MgrUI.instance.CurTopSlide!).MetaMgr!;

    private static int Placed => Enumerable.Range(0, Running.PieceCount).Count(static id => Running.FindItemMeta(id)!.Finished);

    private static void Place(HeadlessHost game, params int[] pieces)
    {
        foreach (int id in pieces)
        {
            var piece = Running.FindItemMeta(id)!;
            piece.SetLocationStatus(JigsawItemMeta.LocationState.PanelNotFinished);
            piece.SetPanelPos(piece.AimLocalPos);
            Running.Refresh(piece);
        }

        game.Run(1);
    }

    private static string Variation => (string)QelAppLogUtil.Events.First(e => e.Action == "jigsaw_reselect_difficulty_page_enter").Fields["difficulty_variation"]!;

    [Fact]
    public void AnUntouchedPageRemembersWhatItShowed()
    {
        using var game = Home();
        Tap<JigsawSelectDifficultyControl>(game, PicturesGame.Picture(5));
        game.Click("**/BtnClose");
        game.Run(1);
        Assert.Equal(1, MgrUI.instance.SlideCount);
        Assert.Equal(64, QelPreferences.GetInt(Preferred));
        Assert.Equal(PaintStatus.NOT_START, PicturesGame.Picture(5).PaintStatus);
    }

    [Fact]
    public void TheNextPictureStartsWithTheLastChoice()
    {
        using var game = Home();
        Tap<JigsawSelectDifficultyControl>(game, PicturesGame.Picture(5));
        Choose(game, JigsawDifficulty.Count144);
        Play(game);
        Assert.Equal(144, Running.PieceCount);
        Leave(game);
        Tap<JigsawSelectDifficultyControl>(game, PicturesGame.Picture(6));
        Play(game);
        Assert.Equal(144, Running.PieceCount);
    }

    [Fact]
    public void AWayThatEndedEarlyCostsNoOtherPuzzleItsPieces()
    {
        using var game = Home();
        var begun = PicturesGame.Picture(5);
        Tap<JigsawSelectDifficultyControl>(game, begun);
        Play(game);
        Place(game, 0, 1, 2);
        Leave(game);
        // Its files are neither shipped nor loaded.
        JigsawSelectDifficultyControl.Push(null, new JigsawPictureMeta(Workbench.PuzzleRoom.PictureOf("7"), new ItemSource(PageSourceType.Today)));
        game.Run(2);
        game.Click("**/BtnStart");
        game.Run(1.5f);
        Assert.IsType<JigsawSelectDifficultyControl>(MgrUI.instance.CurTopSlide);
        // The page is still open when the other puzzle goes on.
        PictureItemActions.PushToPaint(new JigsawPictureMeta(begun, new ItemSource(PageSourceType.Today)));
        game.RunUntil(static () => MgrUI.instance.CurTopSlide is JigsawSlide && MgrUI.instance.PopCount == 0, 20);
        Assert.Equal(3, Placed);
    }

    [Theory]
    [InlineData(JigsawDifficulty.Count100, JigsawDifficulty.Count64, "easier", 0)]
    [InlineData(JigsawDifficulty.Count36, JigsawDifficulty.Round36, "same", 3)]
    public void AnotherNumberOfPiecesBeginsAfreshAndAnotherShapeKeepsBothGames(JigsawDifficulty first, JigsawDifficulty second, string variation, int left)
    {
        using var game = Home();
        var picture = PicturesGame.Picture(5);
        Tap<JigsawSelectDifficultyControl>(game, picture);
        Choose(game, first);
        Play(game);
        Place(game, 0, 1, 2);
        Leave(game);
        Tap<JigsawReSelectDifficultyControl>(game, picture);
        if (((JigsawDifficultyInfo)second).ShapeType == JigsawShapeType.Round) game.Click("**/ShapeToggle");
        Choose(game, second);
        Play(game);
        Assert.Equal(((int)second % 10000, 0, variation), (Running.PieceCount, Placed, Variation));
        Leave(game);
        Tap<JigsawReSelectDifficultyControl>(game, picture);
        if (((JigsawDifficultyInfo)second).ShapeType == JigsawShapeType.Round) game.Click("**/ShapeToggle");
        Choose(game, first);
        Play(game);
        Assert.Equal(left, Placed);
    }
}
