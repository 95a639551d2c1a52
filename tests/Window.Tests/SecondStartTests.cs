using System.Diagnostics;

namespace QuietPieces.Window.Tests;

public class SecondStartTests
{
    [WindowFact]
    public void ASecondStartOpensItsPlaceInTheRunningGame()
    {
        string data = Directory.CreateTempSubdirectory("quiet-pieces-window").FullName;
        try
        {
            using var game = new WindowGame(data, "--window", "600x800");
            // Before the home stands, and from within it.
            foreach (var (place, title) in new[] { ("category:1", "Nature"), ("category:2", "Animals") })
            {
                using var second = Process.Start(Path.Combine(AppContext.BaseDirectory, "QuietPieces"), ["--data-dir", data + "/", "--open", place]);
                game.RunUntil(() => second.HasExited);
                Assert.Equal(0, second.ExitCode);
                game.RunUntil(() => Hands.Find("**/CategoryDetailSlide(Clone)/Top/Title")?.Get<Label>()!.Text == title);
            }

            // A run that measures or takes pictures needs a game of its own.
            using var scripted = Process.Start(Path.Combine(AppContext.BaseDirectory, "QuietPieces"), ["--data-dir", data, "--measure", "1"]);
            scripted.WaitForExit();
            Assert.Equal(1, scripted.ExitCode);

            // Somebody tidies up: the running game's lock goes along, and it is the running game all the same.
            Directory.Delete(data, recursive: true);
            using (var second = Process.Start(Path.Combine(AppContext.BaseDirectory, "QuietPieces"), ["--data-dir", data, "--open", "category:3"]))
            {
                try
                {
                    game.RunUntil(() => second.HasExited);
                }
                finally
                {
                    second.Kill();
                }
            }
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }
}
