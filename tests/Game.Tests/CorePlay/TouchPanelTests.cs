namespace QuietPieces.Game.Tests;

public class TouchPanelTests
{
    [Fact]
    public void TapsDoubleTapsAndDragsAreToldApart()
    {
        using var game = new HeadlessHost(new() { Start = static () => new SceneObject("Events").Add<EventSystem>() });
        var told = new List<string>();
        var panel = new SceneObject("Page").Stretch().With<Canvas>().With<Raycaster>().With<Empty4Raycast>().Add<TouchPanel>();
        panel.EnableSystemEvents(true);
        panel.OnClickList.Add(_ => told.Add("tap"));
        panel.OnDoubleClickList.Add(_ => told.Add("double"));
        panel.OnDragList.Add(_ => told.Add("drag"));
        game.Run(0.1f);
        var place = new Vector2(500, 900);
        game.Click(place);
        game.Click(place);
        game.Run(1);
        game.Click(place);
        Assert.Equal(["tap", "tap", "double", "tap"], told);
        told.Clear();
        game.Drag(place, place + new Vector2(400, 0), 0.3f);
        Assert.Equal(["drag"], told.Distinct());
        panel.DisableTouchMode(TouchFlags.Tap);
        game.Click(place);
        Assert.DoesNotContain("tap", told);
    }
}
