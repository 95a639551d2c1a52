namespace QuietPieces.Base.Tables;

/// <summary>Each part is read once. A table that can't be read is empty, and spoils nothing but itself.</summary>
public sealed partial class QelXMaster
{
    private SubmoduleSyncStatus _configSyncStatus;
    private SubmoduleSyncStatus _cmsSyncStatus;
    private SubmoduleSyncStatus _abSyncStatus;
    private long _configTime;
    private long _cmsTime;
    private long _abTime;

    private void SyncAll(bool ignoreInitStatus)
    {
        if (_configSyncStatus == SubmoduleSyncStatus.Unknown && (ignoreInitStatus || _configInitStatus != SubmoduleInitStatus.Unknown)) SyncConfigData();
        if (_cmsSyncStatus == SubmoduleSyncStatus.Unknown && (ignoreInitStatus || _cmsInitStatus != SubmoduleInitStatus.Unknown)) SyncCmsData();
        bool tablesAreRead = _configSyncStatus != SubmoduleSyncStatus.Unknown && _cmsSyncStatus != SubmoduleSyncStatus.Unknown;
        if (tablesAreRead && _abSyncStatus == SubmoduleSyncStatus.Unknown && (ignoreInitStatus || _abInitStatus != SubmoduleInitStatus.Unknown)) SyncAbData();
    }

    private void SyncConfigData() => (_configSyncStatus, _configTime) = Timed("SyncConfigData", () =>
    {
        bool whole = ReadTables(_configMapper, QelRemoteConfigMgr.Instance.GetAllConfigCsvPaths(_configMapper.Keys));
        QelRemoteConfigMgr.Instance.SaveUpdateData(whole && IsReady(_configInitStatus));
        return whole;
    });

    private void SyncCmsData() => (_cmsSyncStatus, _cmsTime) = Timed("SyncCmsData", () =>
    {
        bool whole = ReadTables(_cmsMapper, QelRemoteCmsMgr.Instance.GetAllConfigCsvPaths(_cmsMapper.Keys));
        QelRemoteCmsMgr.Instance.SaveUpdateData(whole && IsReady(_cmsInitStatus));
        return whole;
    });

    private void SyncAbData() => (_abSyncStatus, _abTime) = Timed("SyncAbData", () =>
    {
        bool applied = DoSyncAbData();
        QelABTestManager.Instance.SaveUpdateData(applied && IsReady(_abInitStatus));
        return applied;
    });

    /// <summary>Lays the changes of the player's variants over the rows. There are none yet.</summary>
    private static bool DoSyncAbData() => QelABTestManager.Instance.GetAbConfig() is not null;

    private (SubmoduleSyncStatus Status, long Milliseconds) Timed(string name, Func<bool> work)
    {
        var began = _stopwatch.Elapsed;
        bool success = false;
        SafelyDoAction(() => success = work(), name);
        var status = success ? SubmoduleSyncStatus.Success : SubmoduleSyncStatus.Fail;
        long milliseconds = (long)(_stopwatch.Elapsed - began).TotalMilliseconds;
        Log($"{name}: {status} {milliseconds}ms");
        return (status, milliseconds);
    }

    private bool ReadTables(Dictionary<string, Type> mapper, Dictionary<string, string> paths)
    {
        bool whole = true;
        foreach (var (name, path) in paths)
        {
            if (!mapper.TryGetValue(name, out var type)) continue;
            try
            {
                _dataListDic[type] = QelCSVUtil.ModelListWithPath(path, QelCSVUtil.DataStart, type, name);
            }
            catch (Exception e)
            {
                whole = false;
                _dataListDic.Remove(type);
                QelLog.LogFatal(QelErrorDomain.QelErrorDomain_XMaster, $"The table {name} can't be read", e, null, FatalLevel.Serious);
            }
        }

        return whole;
    }
}
