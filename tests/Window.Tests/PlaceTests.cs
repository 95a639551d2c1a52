using QuietPieces.Desktop;
using SDL;

namespace QuietPieces.Window.Tests;

public class PlaceTests
{
    /// <summary>The first window takes the shape of its monitor: 16:10 on a wide one, 3:4 on a high one. Whoever pulls it to another shape finds that again, also after a look at the phone's.</summary>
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

            using (var phone = new WindowGame(data, "--profile", "phone"))
            {
                phone.Run(1);
                Assert.Equal(1080 / 1920f, Screen.Window.Width / Screen.Window.Height, 0.01f);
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

    /// <summary>It says so late. Who had pressed F11 again by then saw the window fill the screen and shrink in turns, without an end.</summary>
    [WindowFact]
    public void WhatTheSystemSaysOfAFullScreenIsntAskedOfItAgain()
    {
        string data = Directory.CreateTempSubdirectory("quiet-pieces-window").FullName;
        try
        {
            using var game = new WindowGame(data);
            game.Run(0.5f);
            var asked = new List<bool>();
            Screen.FullScreenChanged = asked.Add;
            WindowGame.Tell(SDL_EventType.SDL_EVENT_WINDOW_ENTER_FULLSCREEN);
            game.Run(0.1f);
            Assert.True(Screen.FullScreen);
            WindowGame.Tell(SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN);
            game.Run(0.1f);
            Assert.False(Screen.FullScreen);
            game.Key("F11");
            game.RunUntil(static () => Screen.FullScreen);
            Assert.Equal([true], asked);
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }

    /// <summary>Who always has it maximised may end with F11 or from the task bar. That was forgotten: the next start was as the last one, or small.</summary>
    [Theory]
    [InlineData(SDL_WindowFlags.SDL_WINDOW_MAXIMIZED, SDL_WindowFlags.SDL_WINDOW_FULLSCREEN, SDL_WindowFlags.SDL_WINDOW_FULLSCREEN, "10 50 1000 900 1")]
    [InlineData(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN, SDL_WindowFlags.SDL_WINDOW_MAXIMIZED, SDL_WindowFlags.SDL_WINDOW_MAXIMIZED, "10 50 1000 900 128")]
    [InlineData(default(SDL_WindowFlags), SDL_WindowFlags.SDL_WINDOW_MAXIMIZED, SDL_WindowFlags.SDL_WINDOW_MINIMIZED, "10 50 1000 900 128")]
    [InlineData(SDL_WindowFlags.SDL_WINDOW_MAXIMIZED, default(SDL_WindowFlags), SDL_WindowFlags.SDL_WINDOW_RESIZABLE, "0 0 1600 1000 0")]
    public unsafe void WhatAWindowFillsAtItsEndItFillsAgain(SDL_WindowFlags atStart, SDL_WindowFlags then, SDL_WindowFlags atEnd, string kept)
    {
        var place = new WindowPlace(null, (new SDL_Rect { x = 10, y = 50, w = 1000, h = 900 }, atStart));
        var screen = new SDL_Rect { w = 1600, h = 1000 };
        place.See(screen, then, 0);
        Assert.Equal(kept, place.Kept(screen, atEnd));
    }

    /// <summary>On a screen of 1920 × 1040 beside another one. What doesn't fit opens as the first time, and what lay partly outside comes in.</summary>
    [Theory]
    [InlineData(2000, 20, 1664, 1000, "2000 20")]
    [InlineData(3700, 900, 800, 600, "3040 440")]
    [InlineData(1400, 20, 800, 600, "1920 20")]
    [InlineData(2000, 100, 1000, 1040, "2000 40")]
    [InlineData(2000, 100, 2400, 1000, null)]
    [InlineData(2000, 100, 1000, 1400, null)]
    [InlineData(100, 100, 800, 600, null)]
    [InlineData(2000, -30, 800, 600, null)]
    [InlineData(2000, 100, 1, 1, null)]
    [InlineData(int.MaxValue, 100, 800, 600, null)]
    [InlineData(int.MinValue, 100, 800, int.MinValue, null)]
    public void APlaceCountsWhereItsScreenShowsIt(int x, int y, int width, int height, string? shown)
    {
        var place = WindowPlace.Within(new SDL_Rect { x = x, y = y, w = width, h = height }, new SDL_Rect { x = 1920, y = 0, w = 1920, h = 1040 });
        Assert.Equal(shown, place is { } there ? $"{there.x} {there.y}" : null);
    }
}
