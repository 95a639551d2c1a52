namespace QuietPieces.Game.Tests;

public class ThemeTests
{
    [Fact]
    public void TheShippedTableGivesTheColours()
    {
        using var game = new HeadlessHost(new());
        Assert.Equal(Tokens.Teal, ThemeUtil.GetControlColor());
        Assert.Equal(Color.Black, ThemeUtil.GetColorByType("nobody", Color.Black));
        Assert.True(ThemeUtil.IsItemHaveLoadingColor());
    }
}
