using System.Diagnostics;

namespace QuietPieces.Window.Tests;

public class MissingIcuTests
{
    /// <summary>It asks the runtime's own library, and another version of that may have another way. Without a screen the box closes by itself.</summary>
    [WindowFact]
    public void WithoutIcuTheGameSaysWhatItNeeds()
    {
        string folder = Directory.CreateTempSubdirectory("quiet-pieces-window").FullName;
        // Empty files, found before the one that all of it needs.
        foreach (int version in Enumerable.Range(50, 100)) File.Create(Path.Combine(folder, $"libicudata.so.{version}")).Dispose();
        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "QuietPieces")) { RedirectStandardError = true };
        foreach (string name in new[] { "LD_LIBRARY_PATH", "HOME", "XDG_DATA_HOME", "XDG_RUNTIME_DIR" }) start.Environment[name] = folder;
        foreach (string name in new[] { "DISPLAY", "WAYLAND_DISPLAY" }) start.Environment.Remove(name);
        using var game = Process.Start(start)!;
        string said = game.StandardError.ReadToEnd();
        game.WaitForExit();
        Directory.Delete(folder, recursive: true);
        Assert.StartsWith("The game needs libicu", said);
        Assert.Equal(1, game.ExitCode);
    }
}
