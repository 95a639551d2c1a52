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

    [Fact]
    public void WhatKeepsItsPivotShrinksTowardsIt()
    {
        using var game = new HeadlessHost(new());
        var root = UiStage.Root();
        SceneObject Corner(string name) => root.Child(name).Size(200, 200).At(Anchor.BottomLeft, 500, 500);
        var (kept, moved) = (Corner("Kept"), Corner("Moved"));
        var row = root.Child("Row").Size(400, 200).Fill(Color.White).With<TodayTouchZoom>();
        row.Get<TodayTouchZoom>()!.Init(0.5f, 0.2f, false, false, [new() { CurTransform = kept.Transform, IsUseOwnPivot = true }, new() { CurTransform = moved.Transform }]);
        game.Step();
        Vector2 LowerLeft(SceneObject o)
        {
            Span<Vector2> corners = stackalloc Vector2[4];
            o.Transform.GetWorldCorners(corners);
            return Screen.ToScreen(corners[0]);
        }

        game.Press(row);
        game.Run(0.4f);
        Assert.Equal((500, 550), (MathF.Round(LowerLeft(kept).X), MathF.Round(LowerLeft(moved).X)));
        game.Release();
        game.Run(0.4f);
        Assert.Equal((500, 500), (MathF.Round(LowerLeft(kept).X), MathF.Round(LowerLeft(moved).X)));
    }
}
