namespace QuietPieces.Base.Tables;

/// <summary>The tables that are read without the table store, some of them before it is ready.</summary>
public static class LocalTables
{
    private static bool _prepared;

    static LocalTables() => Statics.OnReset(static () => _prepared = false);

    /// <summary>Copies and unpacks them, if that is still to do.</summary>
    public static void Prepare()
    {
        if (_prepared) return;
        _prepared = true;
        QelRemoteConfigZipDownloader.DownloadLocalCSVZip(static () => ConfigUnzipUtil.UnzipLocalConfigZipToFolder());
    }

    /// <summary>A table that is missing or can't be read is an empty one, and one report.</summary>
    public static List<T> Read<T>(string name) where T : class, new()
    {
        Prepare();
        try
        {
            return QelCSVUtil.ModelListWithPath<T>(QelConfigPathUtil.GetInitCsvFilePath(QelConfigPathUtil.LocalCsvFolderName, name, "csv"));
        }
        catch (Exception e)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_XMaster, $"The table {name} can't be read", e, null, FatalLevel.Serious);
            return [];
        }
    }

    /// <summary>A later row with the same key counts.</summary>
    public static Dictionary<TKey, T> ReadByKey<TKey, T>(string name) where TKey : notnull where T : class, IPrimaryKey, new()
    {
        var rows = new Dictionary<TKey, T>();
        foreach (var row in Read<T>(name)) rows[(TKey)row.GetKey()] = row;
        return rows;
    }
}
