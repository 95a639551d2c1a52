namespace QuietPieces.Engine.Tests;

public class RectTests
{
    [Fact]
    public void AnchorsPivotAndOffsetsFitTogether()
    {
        using var game = new HeadlessHost(new());
        var parent = new SceneObject("Parent").Size(1000, 800);
        var child = parent.Child("Child").Transform;
        (child.AnchorMin, child.AnchorMax, child.Pivot) = (new(0, 0), new(1, 0.5f), new(0, 1));
        (child.SizeDelta, child.AnchoredPosition) = (new(-40, 20), new(20, -10));

        Assert.Equal(new Vector2(960, 420), child.Rect.Size);
        Assert.Equal(new Vector2(-480, -10), child.LocalPosition);
        Assert.Equal((new Vector2(20, -30), new Vector2(-20, -10)), (child.OffsetMin, child.OffsetMax));
        (child.OffsetMin, child.OffsetMax) = (new(1, 2), new(-3, -4));
        Assert.Equal((new Vector2(1, 2), new Vector2(-3, -4)), (child.OffsetMin, child.OffsetMax));
    }

    [Theory]
    [InlineData(false, 3.75f)]
    [InlineData(true, 2.8125f)]
    public void TheScreenIsTenHighInTheWorld(bool phone, float right)
    {
        using var game = new HeadlessHost(new() { Profile = phone ? ScreenProfile.Phone : ScreenProfile.Tablet });
        var corner = new SceneObject("Corner").Size(0, 0).At(Anchor.TopRight).Transform;
        Assert.Equal(right, corner.Position.X, 4);
        Assert.Equal(5, corner.Position.Y, 4);
        Assert.Equal(new Vector2(Screen.Width, Screen.Height), Screen.ToScreen(corner.Position));
    }

    /// <summary>A window of the canvas's own shape is off by a pixel, one beyond 9:16 shows paper above and below.</summary>
    [Theory]
    [InlineData(1000, 1500, 2304, 0)]
    [InlineData(853, 1138, 2048, 0)]
    [InlineData(1900, 1060, 2048, 0)]
    [InlineData(500, 1200, 2730, -478)]
    public void ATallWindowMakesTheScreenTaller(int width, int height, int expected, int below)
    {
        using var game = new HeadlessHost(new());
        var foot = new SceneObject("Page").Stretch().Child("Foot").Size(100, 100).At(Anchor.Bottom).Transform;
        game.Step();
        game.Resize(width, height);
        Assert.Equal((expected, 2048, below), (Screen.Height, Screen.LeastHeight, (int)Screen.Window.Y));
        Assert.Equal(0, Screen.ToScreen(foot.Position).Y, 0.01f);
        game.Resize(900, 1200);
        Assert.Equal(2048, foot.Owner.Parent!.Transform.Rect.Height);
    }

    [Fact]
    public void ANewParentKeepsThePlaceWhenAsked()
    {
        using var game = new HeadlessHost(new());
        var turned = new SceneObject("Turned").Size(400, 300);
        (turned.Transform.LocalRotation, turned.Transform.LocalScale, turned.Transform.AnchoredPosition) = (30, new(2), new(100, 50));
        var card = new SceneObject("Card").Size(80, 60);
        card.Transform.AnchoredPosition = new(-300, 200);
        Span<Vector2> before = stackalloc Vector2[4], after = stackalloc Vector2[4];
        card.Transform.GetWorldCorners(before);
        card.SetParent(turned, keepPlace: true);
        card.Transform.GetWorldCorners(after);
        for (int i = 0; i < 4; i++) Assert.True(Vector2.Distance(before[i], after[i]) < 1e-4f);
    }
}
