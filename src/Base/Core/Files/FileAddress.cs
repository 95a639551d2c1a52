namespace QuietPieces.Base.Core;

/// <summary>Files as addresses. Names may hold anything, so every part of a path is escaped: "a%20b" is a folder of that name, not "a b".</summary>
public static class FileAddress
{
    private const string Scheme = "file://";

    public static string From(string path)
    {
        string full = Path.GetFullPath(path).Replace('\\', '/');
        // A drive keeps its colon.
        string drive = full.Length > 1 && full[1] == ':' ? "/" + full[..2] : "";
        return Scheme + drive + string.Join('/', full[(drive.Length > 0 ? 2 : 0)..].Split('/').Select(Uri.EscapeDataString));
    }

    public static bool IsFile(string address) => address.StartsWith("file:", StringComparison.OrdinalIgnoreCase);

    /// <summary>Whether it lies among the shipped assets; a path or an address.</summary>
    public static bool IsShipped(string pathOrAddress) => IsBelow(pathOrAddress, Assets.Folder);

    /// <summary>A copy of what ships. Where there was no room for one, that itself.</summary>
    public static string CopyOf(string? address, string copy) => address is not null && !File.Exists(copy) && IsShipped(address) ? new Uri(address).LocalPath : copy;

    public static bool IsWeb(string address) => Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https";

    /// <summary>What tables and servers may name: the web, the shipped assets, and our own data.</summary>
    public static bool IsAllowed(string address)
    {
        if (IsWeb(address)) return true;
        return Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.IsFile
            && (IsShipped(address) || IsBelow(address, Platform.Shell.DataFolder) || IsBelow(address, Platform.Shell.CacheFolder));
    }

    private static bool IsBelow(string pathOrAddress, string folder)
    {
        if (pathOrAddress.Length == 0) return false;
        if (IsFile(pathOrAddress))
        {
            // Dots are resolved before the comparison.
            return Uri.TryCreate(pathOrAddress, UriKind.Absolute, out var uri) && uri.IsFile && IsBelow(uri.LocalPath, folder);
        }

        return Path.IsPathRooted(pathOrAddress)
            && Path.GetFullPath(pathOrAddress).StartsWith(Path.GetFullPath(folder).TrimEnd(Path.DirectorySeparatorChar) + Path.DirectorySeparatorChar, StringComparison.Ordinal);
    }
}
