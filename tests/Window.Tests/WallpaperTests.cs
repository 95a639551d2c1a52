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

        void Write(int answer)
        {
            string file = Path.Combine(folder, command);
            File.WriteAllText(file, $"#!/bin/sh\n(IFS='|'; echo \"$*\") >> '{asked}'\nexit {answer}\n");
            if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(file, UnixFileMode.UserRead | UnixFileMode.UserExecute | UnixFileMode.UserWrite);
        }
    }
}
