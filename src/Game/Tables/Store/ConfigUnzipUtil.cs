using System.IO.Compression;

namespace QuietPieces.Game.Tables;

/// <summary>Lays the shipped tables out in the data folder. A new archive proves good before the old tables go.</summary>
public static class ConfigUnzipUtil
{
    public static string UnzipRemoteConfigZipToFolder() => Unzip("RemoteCSV");

    public static string UnzipLocalConfigZipToFolder() => Unzip("LocalCSV");

    private static string Unzip(string name)
    {
        string root = Path.Combine(QelFileUtil.InternalPersistentDataPath(), "InitConfig"), folder = Path.Combine(root, name);
        string archive = Path.Combine(Assets.Folder, "config", name + ".zip");
        var file = new FileInfo(archive);
        // An edited table shows at once: the archive's own marks count, not only the game's version.
        string mark = file.Exists ? $"{QelFAppInfo.GetAppVer()} {file.Length} {file.LastWriteTimeUtc.Ticks}" : "";
        string key = $"ConfigUnzip_{name}_Source";
        if (!file.Exists || (QelPreferences.GetString(key) == mark && Directory.Exists(folder))) return folder;
        string beside = folder + ".new";
        try
        {
            QelFileUtil.DeleteFolder(beside);
            Directory.CreateDirectory(root);
            // Refuses entries that would lead outside.
            ZipFile.ExtractToDirectory(archive, beside);
            QelFileUtil.DeleteFolder(folder);
            Directory.Move(Path.Combine(beside, name), folder);
            QelFileUtil.DeleteFolder(beside);
            QelPreferences.SetString(key, mark);
        }
        catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            QelPreferences.DeleteKey(key);
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_XMaster, $"The tables {name} can't be unpacked", e, null, FatalLevel.Serious);
        }

        return folder;
    }
}
