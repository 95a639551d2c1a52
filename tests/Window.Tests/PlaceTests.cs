namespace QuietPieces.Window.Tests;

public class PlaceTests
{
    /// <summary>The first window takes the shape of its monitor: 16:10 on a wide one, 3:4 on a high one. Whoever pulls it to another shape finds that again.</summary>
    [WindowFact]
    public void AWindowComesBackAsItWasLeft()
    {
        string data = Directory.CreateTempSubdirectory("quiet-pieces-window").FullName;
        try
        {
            using (var game = new WindowGame(data))
            {
                game.Run(1);
                Assert.Contains(MathF.Round(Screen.Window.Width / Screen.Window.Height, 2), new[] { 1.6f, 0.75f });
                game.Resize(1200, 700);
                game.RunUntil(static () => Screen.Window.Width > 1.7f * Screen.Window.Height);
                game.Run(1);
            }

            using var again = new WindowGame(data);
            again.Run(0.5f);
            Assert.Equal(1200 / 700f, Screen.Window.Width / Screen.Window.Height, 0.01f);
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }
}
