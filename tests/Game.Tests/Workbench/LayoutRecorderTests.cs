/*
 * Checks in the running game that a recorded layout goes only into a table that already exists,
 * and how many rows and cells it adds.
 */
namespace QuietPieces.Game.Tests;

public sealed class LayoutRecorderTests
{
    [Fact]
    public void ALayoutIsAppendedToTheTableThatIsThere()
    {
        using var played = new PlayedGame();
        var game = played.Host;
        string file = Path.Combine(Platform.Shell.DataFolder, FinishPageStyle.FileName);
        new LayoutRecorderRoom().Entries.First(static e => e.Name.EndsWith("Well done", StringComparison.Ordinal)).Open();
        game.Run(5);
        game.Click("**/Record the layout");
        Assert.False(File.Exists(file));
        File.WriteAllText(file, "");
        game.Click("**/Record the layout");
        string[] lines = File.ReadAllText(file).Split('\n');
        // Seven parts, an empty line, and the end of the file. There are neither coins nor a cross.
        Assert.Equal(9, lines.Length);
        // Rows 5 and 6 stand for the missing coins and cross, 7 is the empty line, and 8 is what
        // Split leaves behind the last line break.
        Assert.Equal(["", "", "", ""], lines[5..]);
        Assert.StartsWith("3,0,T,F,FrameBg,0.5;1,0.5;1,", lines[0]);
        Assert.All(lines[..5], static line => Assert.Equal(11, line.Split(',').Length));
    }
}
