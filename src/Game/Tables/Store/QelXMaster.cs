namespace QuietPieces.Game.Tables;

/// <summary>All tables, typed. A missing or broken one is empty, and spoils nothing but itself.</summary>
public static partial class QelXMaster
{
    private static readonly Dictionary<Type, List<object>> _dataListDic = [];
    private static readonly Dictionary<Type, Dictionary<object, object>> _dataMapDic = [];
    private static Dictionary<string, Type> _configMapper = [];
    private static Dictionary<string, Type> _cmsMapper = [];

    static QelXMaster() => Statics.OnReset(Reset);

    public static bool IsInitializeFinished { get; private set; }

    /// <summary>Table names and their row types.</summary>
    public static void SetConfigMapper(IReadOnlyDictionary<string, Type> mapper) => _configMapper = new(mapper);

    public static void SetCmsMapper(IReadOnlyDictionary<string, Type> mapper) => _cmsMapper = new(mapper);

    /// <summary>Reads every table and calls back before it returns. Only the first call counts.</summary>
    public static void Initialize(Action? finished)
    {
        if (IsInitializeFinished) return;
        double began = Environment.TickCount64;
        string folder = ConfigUnzipUtil.UnzipRemoteConfigZipToFolder();
        Read(Path.Combine(folder, "Config"), _configMapper);
        Read(Path.Combine(folder, "CMS"), _cmsMapper);
        IsInitializeFinished = true;
        QelLog.Log($"MasterLog Initialize end: FinishWithoutTimeout totalTime: {Environment.TickCount64 - began}ms");
        finished?.Invoke();
    }

    /// <summary>In table order; the rows are shared and never changed.</summary>
    public static List<T> GetRawMetas<T>() where T : class =>
        IsInitializeFinished && _dataListDic.TryGetValue(typeof(T), out var rows) ? [.. rows.Cast<T>()] : [];

    public static T? GetRawMeta<T>(object key) where T : class, IPrimaryKey
    {
        if (!IsInitializeFinished) return null;
        if (!_dataMapDic.TryGetValue(typeof(T), out var map))
        {
            _dataMapDic[typeof(T)] = map = [];
            // A later row with the same key counts.
            foreach (var row in GetRawMetas<T>()) map[row.GetKey()] = row;
        }

        return (T?)map.GetValueOrDefault(key);
    }

    private static void Read(string folder, Dictionary<string, Type> mapper)
    {
        foreach (var (name, type) in mapper)
        {
            _dataListDic[type] = [];
            try
            {
                _dataListDic[type] = [.. QelCSVUtil.ModelListWithPath(Path.Combine(folder, name + ".csv"), QelCSVUtil.DataStart, type, name).Cast<object>()];
            }
            catch (Exception e)
            {
                QelLog.LogFatal(QelErrorDomain.QelErrorDomain_XMaster, $"The table {name} can't be read", e, null, FatalLevel.Serious);
            }
        }
    }

    private static void Reset()
    {
        IsInitializeFinished = false;
        _dataListDic.Clear();
        _dataMapDic.Clear();
        _configMapper = [];
        _cmsMapper = [];
        ReportedKeyList.Clear();
        ConfigDictionary.Clear();
    }
}
