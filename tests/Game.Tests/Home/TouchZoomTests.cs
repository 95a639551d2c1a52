namespace QuietPieces.Game.Tests;

public class TouchZoomTests
{
    [Fact]
    public void APressThatStaysMakesARowGiveWay()
    {
        using var game = new HeadlessHost(new());
        var row = UiStage.Root().Child("Row").Size(400, 200).Fill(Color.White).With<TodayTouchZoom>();
        float Size() => MathF.Round(row.Transform.LocalScale.X, 3);
        game.Step();
        game.Press(row);
        game.Run(0.03f);
        game.Release();
        game.Run(0.1f);
        Assert.Equal(1, Size());
        game.Press(row);
        game.Run(0.35f);
        Assert.Equal(0.95f, Size());
        row.Active = false;
        Assert.Equal(1, Size());
    }
}
