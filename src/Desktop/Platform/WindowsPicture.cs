using System.Runtime.InteropServices;
using System.Runtime.Versioning;
using Microsoft.Win32;

namespace QuietPieces.Desktop;

[SupportedOSPlatform("windows")]
internal sealed class WindowsPicture : DesktopPicture
{
    private const string Settings = @"Control Panel\Desktop";
    private const uint SetDesktopWallpaper = 0x14, KeepAndTellEverybody = 3;

    /// <summary>Other windows are told, and one that hangs must not hold up the frame.</summary>
    public override Task<bool> Show(string path) => Background.RunOutside(() =>
    {
        // Without these a picture smaller than the monitor stands in its middle, or as tiles.
        using (var settings = Registry.CurrentUser.CreateSubKey(Settings))
        {
            settings.SetValue("WallpaperStyle", "10");
            settings.SetValue("TileWallpaper", "0");
        }

        return SystemParametersInfo(SetDesktopWallpaper, 0, path, KeepAndTellEverybody) != 0;
    });

    [DllImport("user32", EntryPoint = "SystemParametersInfoW", CharSet = CharSet.Unicode, ExactSpelling = true)]
    private static extern int SystemParametersInfo(uint action, uint parameter, string path, uint flags);
}
