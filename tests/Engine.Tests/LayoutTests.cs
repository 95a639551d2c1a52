namespace QuietPieces.Engine.Tests;

public class LayoutTests
{
    [Fact]
    public void AColumnOfTextsGrowsWithItsContent()
    {
        using var game = new HeadlessHost(new());
        var font = TestFonts.Load("nunito-700.ttf");
        var card = new SceneObject("Card").Size(400, 10)
            .With<VerticalLayout>(l => (l.Padding, l.Spacing) = (new Edges(20, 30, 20, 40), 10))
            .With<FitToContent>(f => f.Height = true);
        var title = card.Child("Title").Size(360, 10).With<Label>(l => (l.Font, l.Text) = (font, "One line")).With<FitToContent>(f => f.Height = true);
        var row = card.Child("Row").With<HorizontalLayout>(l => l.Spacing = 5).With<FitToContent>(f => (f.Width, f.Height) = (true, true));
        row.Child("A").Size(50, 60);
        row.Child("B").Size(70, 20);
        game.Step();

        float line = title.Transform.Rect.Height;
        Assert.Equal(new Vector2(125, 60), row.Transform.Rect.Size);
        Assert.Equal(40 + line + 10 + 60 + 30, card.Transform.Rect.Height, 0.1);
        Assert.Equal(new Vector2(20 + 62.5f, -(40 + line + 10 + 30)), row.Transform.AnchoredPosition);

        title.Get<Label>()!.Text = "It is too long for one line";
        row.Find("B")!.Active = false;
        game.Step();
        Assert.Equal(2 * line, title.Transform.Rect.Height, 0.1);
        Assert.Equal(50, row.Transform.Rect.Width);
        Assert.Equal(40 + 2 * line + 10 + 60 + 30, card.Transform.Rect.Height, 0.1);
    }

    [Fact]
    public void AGridFillsItsRowsAndRebuildWorksOnInactiveObjects()
    {
        using var game = new HeadlessHost(new());
        var grid = new SceneObject("Grid") { Active = false }.Size(330, 500).With<GridLayout>(l => (l.CellSize, l.Gap) = (new(100, 80), new(10, 20)));
        for (int i = 0; i < 4; i++) grid.Child($"Cell{i}");
        Layout.Rebuild(grid.Transform);
        Assert.Equal(new Vector2(50, -140), grid.Children[3].Transform.AnchoredPosition);
        Assert.Equal(new Vector2(270, -40), grid.Children[2].Transform.AnchoredPosition);
    }
}
