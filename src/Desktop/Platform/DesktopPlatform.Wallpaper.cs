namespace QuietPieces.Desktop;

internal sealed partial class DesktopPlatform
{
    private readonly DesktopPicture? _desktopPicture = DesktopPicture.Find();

    /// <summary>The pixels of the monitor on which the window stands.</summary>
    public Func<(int Width, int Height)> MonitorSize { get; set; } = static () => default;

    public (int Width, int Height) WallpaperSize => _desktopPicture is null ? default : MonitorSize();

    public void SetWallpaper(string path, Action<bool> done) => ShowOnDesktop(Path.GetFullPath(path), done).Forget();

    private async Task ShowOnDesktop(string path, Action<bool> done)
    {
        bool shown = false;
        try
        {
            shown = _desktopPicture is not null && await _desktopPicture.Show(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidOperationException
            or System.ComponentModel.Win32Exception or System.Security.SecurityException)
        {
            Log.Error($"The wallpaper can't be changed: {e.Message}");
        }

        done(shown);
    }
}
