using QuietPieces.Desktop;

namespace QuietPieces.Window.Tests;

public sealed class DataFolderTests
{
    [Fact]
    public void OneGameHasTheFolderAtATime()
    {
        string folder = Path.Combine(Path.GetTempPath(), "quiet-pieces-test", Guid.NewGuid().ToString("N"));
        using (DataFolder.Take(folder, out _))
        {
            Assert.Null(DataFolder.Take(folder, out string fault));
            Assert.Equal("The game is already running.", fault);
        }

        using (var next = DataFolder.Take(folder, out _)) Assert.NotNull(next);
        Directory.Delete(folder, recursive: true);
        File.WriteAllText(folder, "no folder");
        Assert.Null(DataFolder.Take(folder, out string other));
        Assert.Contains(folder, other);
        File.Delete(folder);
    }
}
