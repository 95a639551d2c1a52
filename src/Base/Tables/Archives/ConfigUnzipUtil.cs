namespace QuietPieces.Base.Tables;

/// <summary>Unpacks the archives of tables, when they are new. A new archive proves good before the old tables go.</summary>
public static class ConfigUnzipUtil
{
    public static bool UnzipLocalConfigZipToFolder() => UnzipOneConfigZipToFolder(QelConfigPathUtil.LocalCsvFolderName);

    /// <summary>True: the tables are new.</summary>
    public static bool UnzipRemoteConfigZipToFolder() => UnzipOneConfigZipToFolder(QelConfigPathUtil.RemoteCsvFolderName);

    private static bool UnzipOneConfigZipToFolder(string name)
    {
        string root = QelConfigPathUtil.GetFileInitRuntimeFolder(), archive = Path.Combine(root, name + ".zip"), folder = Path.Combine(root, name);
        var mark = new ArchiveMark($"ConfigZipUtil_{name}.zip");
        if (Directory.Exists(folder) && mark.Holds(archive)) return false;
        if (UnzipOneConfig(archive, folder))
        {
            mark.Set(archive);
            return true;
        }

        // The copy may be what is damaged, so that is made anew, too.
        mark.Clear();
        QelRemoteConfigZipDownloader.Mark(name + ".zip").Clear();
        return false;
    }

    private static bool UnzipOneConfig(string archive, string folder)
    {
        string beside = folder + ".new";
        try
        {
            QelFileUtil.DeleteFolder(beside);
            if (!ZipWrapper.UnzipFile(archive, beside, null, new CustomChineseUnzipCallBack(archive, beside))) return false;
            string tables = Path.Combine(beside, Path.GetFileName(folder));
            if (!Directory.Exists(tables)) throw new DirectoryNotFoundException($"{archive} has no folder {Path.GetFileName(folder)}");
            QelFileUtil.DeleteFolder(folder);
            Directory.Move(tables, folder);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Start, "Unzip fail", e, new() { ["filePath"] = archive, ["outputPath"] = folder }, FatalLevel.Normal);
            return false;
        }
        finally
        {
            QelFileUtil.DeleteFolder(beside);
        }
    }

    /// <summary>Reports an archive that can't be unpacked.</summary>
    private sealed class CustomChineseUnzipCallBack(string filePath, string outputPath) : UnzipCallback(filePath, outputPath)
    {
        public override void OnFinished(bool result, string msg)
        {
            base.OnFinished(result, msg);
            if (!result) QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Start, "Unzip fail", new() { ["filePath"] = FilePath, ["outputPath"] = OutputPath, ["msg"] = msg }, FatalLevel.Normal);
        }
    }
}
