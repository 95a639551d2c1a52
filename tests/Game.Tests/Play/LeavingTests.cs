namespace QuietPieces.Game.Tests;

public class LeavingTests
{
    [Fact]
    public void WhoeverIsAlmostDoneIsAsked()
    {
        using var game = new HeadlessHost(new() { Start = AppEntrance.Start });
        game.RunUntil(static () => MgrUI.instance.inited && MgrUI.instance.SlideCount == 1, 20);
        game.Run(1);
        Assert.Equal(ExitAlertMgr.ExitType.No, ExitAlertMgr.Instance.GetExitType(3, 79, 115, 144));
        Assert.Equal(ExitAlertMgr.ExitType.NoAds, ExitAlertMgr.Instance.GetExitType(3, 80, 116, 144));

        var record = new JigsawPictureMeta(PicturesGame.Picture(5), new ItemSource(PageSourceType.Today));
        record.SetPictureDifficulty(16);
        QelPreferences.SetInt("Jigsaw_NewPlayer_Open", 1);
        PictureItemActions.PushToPaint(record);
        game.RunUntil(static () => MgrUI.instance.CurTopSlide is JigsawSlide && MgrUI.instance.PopCount == 0, 20);
        game.Run(1);
        var puzzle = ((JigsawSlide)MgrUI.instance.CurTopSlide!).MetaMgr!;
        for (int id = 0; id < 13; id++)
        {
            var piece = puzzle.FindItemMeta(id)!;
            piece.SetLocationStatus(JigsawItemMeta.LocationState.PanelNotFinished);
            piece.SetPanelPos(piece.AimLocalPos);
            puzzle.Refresh(piece);
        }

        foreach (var (answer, pages) in new[] { ("Cancel", 2), ("Exit", 1) })
        {
            game.Run(1);
            game.Key(Key.Escape);
            game.Run(1);
            Assert.Equal(1, MgrUI.instance.PopCount);
            game.Click(Button(game.Find("**/StandardAlert(Clone)")!, answer)!);
            game.Run(2);
            Assert.Equal((0, pages), (MgrUI.instance.PopCount, MgrUI.instance.SlideCount));
        }

        Assert.Equal(["exit", "cancel"], QelAppLogUtil.Events.Where(static e => e.Action == "paint_exit_alert_close").Select(static e => e.Fields["option"]));
    }

    private static SceneObject? Button(SceneObject o, string text) =>
        o.Get<Label>()?.Text == text ? o.Parent : o.Children.Select(child => Button(child, text)).FirstOrDefault(static found => found is not null);
}
