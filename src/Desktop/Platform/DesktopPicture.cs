namespace QuietPieces.Desktop;

/// <summary>Changes the picture behind all windows. Every system has its own way.</summary>
internal abstract class DesktopPicture
{
    /// <summary>Null where there is no known way.</summary>
    public static DesktopPicture? Find()
    {
        if (OperatingSystem.IsWindows()) return new WindowsPicture();
        if (OperatingSystem.IsMacOS()) return new MacPicture();
        return LinuxPicture.Find(Environment.GetEnvironmentVariable("XDG_CURRENT_DESKTOP"), Environment.GetEnvironmentVariable("PATH"));
    }

    /// <summary>The file has to stay: some systems read it again at every login.</summary>
    public abstract Task<bool> Show(string path);
}
