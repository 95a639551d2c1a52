namespace QuietPieces.Desktop;

/// <summary>Where a Linux desktop keeps what belongs to one person.</summary>
internal static class XdgFolder
{
    public static string Data => Find("XDG_DATA_HOME", ".local/share");

    public static string Config => Find("XDG_CONFIG_HOME", ".config");

    /// <summary>Only whole paths count there.</summary>
    private static string Find(string variable, string otherwise) =>
        Environment.GetEnvironmentVariable(variable) is { Length: > 0 } folder && Path.IsPathRooted(folder)
            ? folder
            : Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), otherwise);
}
