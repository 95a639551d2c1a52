namespace QuietPieces.Game.Tests;

/// <summary>In the real game, with 144 pieces in four parts.</summary>
public sealed class PartCompleteTests : IDisposable
{
    private readonly HeadlessHost _game = new(new() { Start = AppEntrance.Start });

    public PartCompleteTests()
    {
        _game.RunUntil(static () => MgrUI.instance.inited && MgrUI.instance.SlideCount == 1, 20);
        var record = new JigsawPictureMeta(PicturesGame.Picture(5), new ItemSource(PageSourceType.Today));
        record.SetPictureDifficulty(144);
        QelPreferences.SetInt("Jigsaw_NewPlayer_Open", 1);
        PictureItemActions.PushToPaint(record);
        _game.RunUntil(static () => MgrUI.instance.CurTopSlide is JigsawSlide && MgrUI.instance.PopCount == 0, 20);
        _game.Run(1);
        foreach (int id in Mgr.Fragment!.GetMetaIDs())
        {
            var piece = Mgr.FindItemMeta(id)!;
            piece.SetLocationStatus(JigsawItemMeta.LocationState.PanelNotFinished);
            piece.SetPanelPos(piece.AimLocalPos);
            Mgr.Refresh(piece);
        }

        _game.RunUntil(Card, 5);
        _game.Step();
    }

    private static JigsawMetaMgr Mgr => ((JigsawSlide)MgrUI.instance.CurTopSlide!).MetaMgr!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TheCardGoesByItselfAndTheNextPartBeginsOnItsWayOut()
    {
        _game.Run(4.7f);
        Assert.Equal(0, Mgr.Fragment!.Index);
        _game.Run(0.2f);
        Assert.Equal(1, Mgr.Fragment!.Index);
        Assert.True(Card());
        _game.Run(1.1f);
        Assert.False(Card());
    }

    [Fact]
    public void AClickSendsItAwayAtOnce()
    {
        _game.Run(1.5f);
        _game.Click(new Vector2(300, 300));
        _game.Click(new Vector2(300, 300));
        _game.Run(0.8f);
        Assert.Equal(1, Mgr.Fragment!.Index);
        _game.Run(4);
        Assert.Equal((1, false), (Mgr.Fragment.Index, Card()));
        Assert.Single(QelAppLogUtil.Events, static e => e.Action == "jigsaw_part_complete_skip");
    }

    private bool Card() => _game.Find("**/JigsawStageCompleteAlert(Clone)") is { ActiveInScene: true };
}
