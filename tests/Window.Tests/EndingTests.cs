using System.Diagnostics;
using System.Globalization;

namespace QuietPieces.Window.Tests;

public class EndingTests
{
    /// <summary>A logout gives the game the time to write what it writes when its window closes.</summary>
    [WindowFact]
    public void AProcessThatTheSystemEndsSaysGoodbye()
    {
        string data = Directory.CreateTempSubdirectory("quiet-pieces-window").FullName;
        try
        {
            var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "QuietPieces"), ["--data-dir", data, "--verbose"]) { RedirectStandardOutput = true };
            // A process of its own reads every address of the build, and what happens here is nobody's report.
            foreach (string proxy in new[] { "http_proxy", "https_proxy" }) start.Environment[proxy] = "http://127.0.0.1:9";
            // Elsewhere a game with a collector asks first.
            start.Environment["LC_ALL"] = "en_US.UTF-8";
            using var game = Process.Start(start)!;
            // A game that never comes, or never goes, would hold up everything behind this.
            using var patience = new Timer(_ => game.Kill(), null, TimeSpan.FromMinutes(2), Timeout.InfiniteTimeSpan);
            string? line;
            while ((line = game.StandardOutput.ReadLine()) is not null && !line.Contains("OnDidAppear", StringComparison.Ordinal)) { }
            Assert.NotNull(line);
            using (Process.Start("kill", [game.Id.ToString(CultureInfo.InvariantCulture)])) { }
            Assert.Contains("Session end", game.StandardOutput.ReadToEnd(), StringComparison.Ordinal);
            game.WaitForExit();
            Assert.Equal(0, game.ExitCode);
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }
}
