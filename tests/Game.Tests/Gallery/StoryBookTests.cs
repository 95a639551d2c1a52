namespace QuietPieces.Game.Tests;

/// <summary>The picture stories, read as a player reads them.</summary>
public sealed class StoryBookTests : IDisposable
{
    private HeadlessHost? _game;

    private static StoryModelControl Stories => StoryModelControl.Instance;

    private static string Open => string.Join(' ', Stories.CurrentBookItem.Contents.Where(static c => c.IsUnlocked).Select(static c => c.PicId));

    public void Dispose() => _game?.Dispose();

    [Fact]
    public void FromTheWallIntoTheBookAndOnToTheNextPicture()
    {
        Start();
        Assert.Equal("1034", FirstOnTheWall());
        Play("1034", JigsawDifficulty.Round36, rotates: true);
        Assert.Equal("The night of the lanterns", Text("Title/Text"));
        Assert.Equal("1034 1032", Open);
        _game!.Click("**/ContinueBtn");
        _game.RunUntil(static () => MgrUI.instance.CurTopSlide is JigsawSlide, 20);
        _game.Run(1);
        var next = ((JigsawSlide)MgrUI.instance.CurTopSlide!).MetaMgr!;
        var cut = new JigsawPictureMeta(Picture("1032"));
        Assert.Equal(("1032", (int)JigsawDifficulty.Round36, true), (Stories.CurrentContentItem.PicId, cut.Difficult, cut.RotateMode));
        Complete(next);
        _game.Click("**/BackToList");
        _game.RunUntil(static () => MgrUI.instance.CurTopSlide is StoryModeCategorySlide && MgrUI.instance.SlideCount == 2, 10);
        _game.Run(1.5f);
    }

    private void Start(Action? change = null)
    {
        _game = GalleryGame.Start(change);
        PlayedGame.NoGiftsToday();
    }

    private static PictureMeta Picture(string id) => QelPictureMetaMgr.instance.GetPictureMeta(id)!;

    private static string FirstOnTheWall() => TodayDataMgr.Instance.GetViewModel().TagItemMetas[0].PicList[0];

    private string Text(string path) => _game!.Find("**/" + path)!.Part<Label>().Text;

    private void Play(string picture, JigsawDifficulty pieces, bool rotates = false)
    {
        var puzzle = new JigsawPictureMeta(Picture(picture));
        puzzle.SetPictureDifficulty((int)pieces);
        puzzle.RotateMode = rotates;
        PictureItemActions.PushJigsawSelectDiff = null;
        QelPreferences.SetInt("Jigsaw_NewPlayer_Open", 1);
        PictureItemActions.OnPictureClick(Picture(picture), new ItemSource(PageSourceType.Today), true, null);
        _game!.RunUntil(static () => MgrUI.instance.CurTopSlide is JigsawSlide && MgrUI.instance.PopCount == 0, 20);
        _game.Run(1);
        Complete(((JigsawSlide)MgrUI.instance.CurTopSlide!).MetaMgr!);
    }

    private void Complete(JigsawMetaMgr mgr)
    {
        for (int id = 0; id < mgr.PieceCount; id++)
        {
            var piece = mgr.FindItemMeta(id)!;
            piece.SetRotate(JigsawItemMeta.DirectionState.Right);
            piece.SetLocationStatus(JigsawItemMeta.LocationState.PanelNotFinished);
            piece.SetPanelPos(piece.AimLocalPos);
            mgr.Refresh(piece);
            _game!.Run(0.1f);
        }

        _game!.RunUntil(static () => MgrUI.instance.CurTopSlide is StoryPicturePopupView, 15);
        _game.Run(2);
    }
}
