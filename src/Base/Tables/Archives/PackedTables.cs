using System.IO.Compression;
using System.Text;

namespace QuietPieces.Base.Tables;

/// <summary>The tables as they ship, for a disk that had no room to unpack them.</summary>
internal static class PackedTables
{
    /// <summary>What would stand in that file. Null where no such table ships.</summary>
    public static string? TextOf(string path)
    {
        string name = Path.GetRelativePath(QelConfigPathUtil.GetFileInitRuntimeFolder(), path).Replace('\\', '/');
        string archive = Path.Combine(QelConfigPathUtil.GetBundledZipFolder(), name.Split('/')[0] + ".zip");
        if (!File.Exists(archive)) return null;
        using var zip = ZipFile.OpenRead(archive);
        if (zip.GetEntry(name) is not { } entry) return null;
        using var text = new StreamReader(entry.Open(), Encoding.UTF8);
        return text.ReadToEnd();
    }
}
