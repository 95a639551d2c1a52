namespace QuietPieces.Game.Tests;

/// <summary>144 pieces have four parts. The first one is done.</summary>
public sealed class PartCompleteTests : IDisposable
{
    private readonly PlayedGame _game = new();

    public PartCompleteTests()
    {
        _game.Open(PicturesGame.Picture(5), JigsawDifficulty.Count144);
        _game.Place(PlayedGame.Puzzle.Fragment!.GetMetaIDs());
        _game.Host.RunUntil(Card, 5);
        _game.Host.Step();
    }

    private static int Part => PlayedGame.Puzzle.Fragment!.Index;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TheCardGoesByItselfAndTheNextPartBeginsOnItsWayOut()
    {
        _game.Host.Run(4.7f);
        Assert.Equal(0, Part);
        _game.Host.Run(0.2f);
        Assert.Equal((1, true), (Part, Card()));
        _game.Host.Run(1.1f);
        Assert.False(Card());
    }

    [Fact]
    public void AClickSendsItAwayAtOnce()
    {
        _game.Host.Run(1.5f);
        _game.Host.Click(new Vector2(300, 300));
        _game.Host.Click(new Vector2(300, 300));
        _game.Host.Run(0.8f);
        Assert.Equal(1, Part);
        _game.Host.Run(4);
        Assert.Equal((1, false), (Part, Card()));
        Assert.Single(QelAppLogUtil.Events, static e => e.Action == "jigsaw_part_complete_skip");
    }

    /// <summary>So long after the next part has begun. The card still fades then, or is just being put away.</summary>
    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.4f)]
    [InlineData(0.45f)]
    [InlineData(0.5f)]
    public void TheNextPartTakesTheFirstGrab(float after)
    {
        _game.Host.RunUntil(static () => Part == 1);
        _game.Host.Run(after);
        var pen = PlayedGame.Puzzle.Holder.GetAll()[1];
        _game.Host.Press(pen.Container.Panel2ScreenPos(pen.LocalPos));
        _game.Host.MoveTo(700, 900, 0.3f);
        _game.Host.Release();
        Assert.Equal(JigsawItemMeta.LocationState.PanelNotFinished, pen.GetMeta().LocationStatus);
    }

    /// <summary>The choice of themes was opened while the last piece flew home. The board moves on at once, below the light that still runs over that piece.</summary>
    [Fact]
    public void TheCardCoversNothingThatIsOpen()
    {
        const int topRight = 11;
        _game.Host.RunUntil(() => Part == 1 && !Card());
        _game.Host.Run(1);
        _game.Place(PlayedGame.Puzzle.GetUnFinishPiece().Select(static piece => piece.ID).Where(static id => id != topRight));
        _game.Host.Run(1);
        var last = PlayedGame.Puzzle.FindItemMeta(topRight)!;
        last.SetLocationStatus(JigsawItemMeta.LocationState.PanelNotFinished);
        last.SetPanelPos(last.AimLocalPos + new Vector2(15));
        PlayedGame.Puzzle.Refresh(last);
        _game.Host.Click("**/ThemeBtn");
        _game.Host.Run(3);
        Assert.Equal((2, true, false), (Part, MgrUI.instance.GetTopPopup() is PopupThemeSelect, Card()));
        Assert.Equal(0, JigsawPenDisplayManager.Instance.GetWhiteBlend(topRight));
    }

    /// <summary>An older game may have every piece of it at home.</summary>
    [Fact]
    public void APartThatIsWholeBeforeItBeginsIsPassedBy()
    {
        PlayedGame.Puzzle.DifficultyInfo.TryGetNextFragment(PlayedGame.Puzzle.Fragment!, out var next);
        _game.Place(next!.GetMetaIDs());
        _game.Host.Run(10);
        Assert.Equal((2, false), (Part, PlayedGame.Puzzle.StageControlLock));
    }

    private bool Card() => _game.Host.Find("**/JigsawStageCompleteAlert(Clone)") is { ActiveInScene: true };
}
