using QuietPieces.Game.Workbench;

namespace QuietPieces.Game.Tests;

/// <summary>What only the room shows, over a puzzle that somebody plays.</summary>
public sealed class PlayRoomTests : IDisposable
{
    private readonly PlayedGame _game = new();

    public PlayRoomTests() => QelXMaster.AddRows(new ConfigGameRawMeta { Key = "jigsaw_clear_board_switch", Value = "T" });

    public void Dispose() => _game.Dispose();

    [Fact]
    public void EverythingOpensAndLeavesThePuzzleAsItWas()
    {
        _game.Open(PicturesGame.Picture(5), JigsawDifficulty.Count64);
        static (CorePlayButtonLayoutManager?, bool, bool, int, int) Now() => (CorePlayButtonLayoutManager.GetInstance(CorePlayButtonLayoutName.CorePlay),
            AudioManager.Instance.IsPlayerMusicOn(), AudioPlayer.Single().IsPlayingBGM, QelPreferences.GetInt("JigsawDifficultPrefer", -1), PlayedGame.Puzzle.Holder.GetAll().Count());
        var before = Now();
        foreach (var (name, open) in new PlayRoom().Entries)
        {
            open();
            _game.Host.Run(1);
            Assert.True(MgrUI.instance.SlideCount + MgrUI.instance.PopCount == 3, name);
            if (_game.Host.Find("**/SoundButtonPanel(Clone)") is { } music) _game.Host.Click(music);
            // What covers the page goes by itself.
            if (MgrUI.instance.PopCount == 0 || MgrUI.instance.GetTopPopup() is ExitPaintAlert) _game.Host.Key(Key.Escape);
            _game.Host.RunUntil(static () => MgrUI.instance is { SlideCount: 2, PopCount: 0 });
            _game.Host.Run(1);
            Assert.Equal(before, Now());
        }
    }

    [Fact]
    public void TheBroomSendsLoosePiecesBack()
    {
        _game.Open(PicturesGame.Picture(5), JigsawDifficulty.Count64);
        var tray = PlayedGame.Puzzle.Holder;
        int inTray = tray.GetAll().Length;
        _game.Host.Click("**/CleanBtn");
        Assert.False(_game.Host.Find("**/CleanBtn")!.Get<JigsawCleanButton>()!.IsOnDown);
        var piece = PlayedGame.Puzzle.FindItemMeta(20)!;
        piece.SetLocationStatus(JigsawItemMeta.LocationState.PanelNotFinished);
        piece.SetPanelPos(piece.AimLocalPos + new Vector2(300, 100));
        PlayedGame.Puzzle.Refresh(piece);
        _game.Host.Run(0.5f);
        Assert.Single(PlayedGame.Puzzle.GetClearablePens());
        // The row is just leaving.
        _game.Host.Click("**/FiltrateBtn");
        _game.Host.Run(0.2f);
        _game.Host.Click("**/CleanBtn");
        _game.Host.Run(3);
        Assert.Empty(PlayedGame.Puzzle.GetClearablePens());
        Assert.Equal(inTray, tray.GetAll().Length);
        Assert.Equal(0, tray.GetAll().Count(pen => pen.HolderVisible && pen.LocalPos != pen.LayoutPos));
    }

    [Fact]
    public void ACoveredPageGoesOnOnceHoweverOftenSomebodyPresses()
    {
        int times = 0;
        var hint = new PaintContinueHint(new JigsawPictureMeta(PicturesGame.Picture(5)), MgrUI.instance.CurTopSlide!.GetPanel());
        Assert.False(hint.HandleBackPress());
        // Nothing to count from is three seconds.
        hint.CoverPage(0, "", () => times++);
        _game.Host.Run(3);
        Assert.Equal(0, times);
        _game.Host.Run(0.5f);
        Assert.Equal(1, times);
        hint.CoverPage(() => times++);
        Assert.True(hint.HandleBackPress() && hint.HandleBackPress());
        _game.Host.Run(0.1f);
        Assert.False(hint.HandleBackPress());
        Assert.Equal(2, times);
    }

    [Theory]
    [InlineData(1, 1000, "1", false)]
    [InlineData(999, 1000, "99", true)]
    [InlineData(13, 20, "65", true)]
    [InlineData(12, 20, "60", false)]
    public void WordsOnTheFillAreWhite(int count, int total, string percent, bool white)
    {
        var page = MgrUI.instance.CurTopSlide!.GetPanel();
        var display = TotalProgressScript.Create(ProgressStyle.ProgressPanelFill, page, page.Child("Tray"))!;
        display.Init();
        display.SetProgress(count, total);
        Assert.Equal((percent, white), (display.progressText.Text.Split('<')[0], display.progressText.Color == Color.White));
    }

    /// <summary>It has faded when its part of the way was passed.</summary>
    [Fact]
    public void APresentThatLiesAheadAgainIsSeenAgain()
    {
        var page = MgrUI.instance.CurTopSlide!.GetPanel();
        var display = TotalProgressScript.Create(ProgressStyle.ProgressPanelGiftBar, page, page.Child("Tray"))!;
        display.Init();
        display.InitGiftImage([0.5f], TotalProgressScript.GiftIconType.Gift);
        var present = display.progressBar.Owner.Children[^1];
        display.Hide(0, isFade: true);
        _game.Host.Run(1);
        Assert.False(present.Active);
        display.SetGiftImageVisible(0.4f);
        Assert.Equal((true, 1f), (present.Active, present.Get<Image>()!.Color.A));
    }
}
