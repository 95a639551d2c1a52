using System.Text.Json;

namespace QuietPieces.Base.Tables;

/// <summary>Decides from which files a set of tables is read. There is no server with newer ones, so what ships is what counts.</summary>
public abstract class QelRemoteBaseMgr<T> where T : QelRemoteBaseMgr<T>, new()
{
    private int? _version;

    static QelRemoteBaseMgr() => Statics.OnReset(static () => Instance = new T());

    public static T Instance { get; internal set; } = new();

    protected abstract string MainFolder { get; }

    protected abstract string IndexJson { get; }

    public virtual void Init(bool isFirstInstall, bool isUpgradeUser, bool dontUpdate, Action<SubmoduleInitStatus>? finishAction) =>
        finishAction?.Invoke(SubmoduleInitStatus.SuccessNotUpdate);

    /// <summary>Table names and the files to read.</summary>
    public Dictionary<string, string> GetAllConfigCsvPaths(IEnumerable<string> csvNames) =>
        csvNames.ToDictionary(static name => name, name => QelConfigPathUtil.GetInitCsvFilePath(MainFolder, name, "csv"));

    public virtual void SaveUpdateData(bool save) { }

    /// <summary>The game has started, and there is time to ask for newer tables.</summary>
    public virtual void XmInitFinished() { }

    /// <summary>Of the tables in use; -1 for none.</summary>
    public int GetVersion() => _version ??= ReadVersion();

    private int ReadVersion()
    {
        try
        {
            using var index = JsonDocument.Parse(File.ReadAllBytes(QelConfigPathUtil.GetInitCsvFilePath(MainFolder, IndexJson, "json")));
            return index.RootElement.GetProperty("Data").GetProperty("version").GetInt32();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException or KeyNotFoundException or InvalidOperationException or FormatException)
        {
            return -1;
        }
    }
}

public class QelRemoteConfigMgr : QelRemoteBaseMgr<QelRemoteConfigMgr>
{
    protected override string MainFolder => QelConfigPathUtil.RemoteCsvFolderName + "/Config";

    protected override string IndexJson => "config_index";
}

public class QelRemoteCmsMgr : QelRemoteBaseMgr<QelRemoteCmsMgr>
{
    protected override string MainFolder => QelConfigPathUtil.RemoteCsvFolderName + "/CMS";

    protected override string IndexJson => "cms_index";
}
