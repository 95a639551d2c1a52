using QuietPieces.Desktop;

namespace QuietPieces.Window.Tests;

public sealed class WallpaperTests
{
    private const string Picture = "/tmp/Müllers Bilder/neu 1.jpg", Address = "file:///tmp/M%C3%BCllers%20Bilder/neu%201.jpg";

    [Theory]
    [InlineData("ubuntu:GNOME", "gsettings", "org.gnome.desktop.background|picture-uri-dark|" + Address, "org.gnome.desktop.background|picture-uri|" + Address)]
    [InlineData("X-Cinnamon", "gsettings", "org.cinnamon.desktop.background|picture-options|zoom", "org.cinnamon.desktop.background|picture-uri|" + Address)]
    [InlineData("MATE", "gsettings", "org.mate.background|picture-options|zoom", "org.mate.background|picture-filename|" + Picture)]
    [InlineData("KDE", "plasma-apply-wallpaperimage", Picture, Picture)]
    public void EachDesktopIsToldInItsOwnWords(string desktop, string command, string first, string last)
    {
        if (OperatingSystem.IsWindows()) return;
        string folder = Directory.CreateTempSubdirectory("quiet-pieces-test").FullName, asked = Path.Combine(folder, "asked");
        Assert.Null(LinuxPicture.Find(desktop, folder));
        Write(0);
        Assert.True(LinuxPicture.Find(desktop, $"/nowhere:{folder}")!.Tell(Picture));
        string[] lines = File.ReadAllLines(asked);
        Assert.EndsWith(first, lines[0]);
        Assert.EndsWith(last, lines[^1]);
        Write(1);
        Assert.False(LinuxPicture.Find(desktop, folder)!.Tell(Picture));
        Assert.Null(LinuxPicture.Find("sway", folder));
        Directory.Delete(folder, recursive: true);

        void Write(int answer) => WriteCommand(folder, command, answer);
    }

    /// <summary>With a desktop of our own, which only writes down what it is told.</summary>
    [WindowFact]
    public void TwoClicksOfTheRealPointerChangeTheDesktop()
    {
        string folder = Directory.CreateTempSubdirectory("quiet-pieces-window").FullName;
        string? desktop = Environment.GetEnvironmentVariable("XDG_CURRENT_DESKTOP"), path = Environment.GetEnvironmentVariable("PATH");
        WriteCommand(folder, "gsettings", answer: 0);
        Environment.SetEnvironmentVariable("XDG_CURRENT_DESKTOP", "ubuntu:GNOME");
        Environment.SetEnvironmentVariable("PATH", $"{folder}:{path}");
        try
        {
            using var game = new WindowGame(Path.Combine(folder, "data"), "--window", "900x1200", "--workbench", "Finish pages");
            game.Click("**/Well done, from a list");
            game.Click("**/PreviewWallpaperButton");
            game.RunUntil(static () => Hands.CanTouch("**/SetWallpaperButton"));
            game.Run(0.5f);
            game.Save("wallpaper");
            game.Click("**/SetWallpaperButton");
            game.RunUntil(() => File.Exists(Path.Combine(folder, "asked")) && File.ReadAllLines(Path.Combine(folder, "asked")).Length == 3);
            string address = File.ReadAllLines(Path.Combine(folder, "asked"))[^1].Split('|')[^1];
            using var picture = Texture.Decode(File.ReadAllBytes(new Uri(address).LocalPath));
            Assert.NotNull(picture);
            var (width, height) = Platform.Shell.WallpaperSize;
            Assert.Equal((float)width / height, (float)picture.Width / picture.Height, 0.01f);
        }
        finally
        {
            Environment.SetEnvironmentVariable("XDG_CURRENT_DESKTOP", desktop);
            Environment.SetEnvironmentVariable("PATH", path);
            Directory.Delete(folder, recursive: true);
        }
    }

    private static void WriteCommand(string folder, string command, int answer)
    {
        string file = Path.Combine(folder, command);
        File.WriteAllText(file, $"#!/bin/sh\n(IFS='|'; echo \"$*\") >> '{Path.Combine(folder, "asked")}'\nexit {answer}\n");
        if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(file, UnixFileMode.UserRead | UnixFileMode.UserExecute | UnixFileMode.UserWrite);
    }
}
