using System.Collections;

namespace QuietPieces.Base.Tables;

/// <summary>
/// All tables, typed. They are read once, when the game starts. Until then every question is answered with the caller's default, or with nothing.
/// </summary>
public sealed partial class QelXMaster
{
    private const string _LogTag = "MasterLog";

    /// <summary>The rows of each type, as lists of that type.</summary>
    private readonly Dictionary<Type, IList> _dataListDic = [];
    private readonly Dictionary<Type, Dictionary<object, object>> _dataMapDic = [];
    private Dictionary<string, Type> _configMapper = [];
    private Dictionary<string, Type> _cmsMapper = [];

    static QelXMaster() => Statics.OnReset(Reset);

    private QelXMaster() { }

    public static bool IsInitializeFinished => Instance._initializeStatus > XMasterInitializeStatus.During;

    /// <summary>0 before the tables are there, 1 afterwards.</summary>
    public static int CsvUpdateStatus => IsInitializeFinished ? 1 : 0;

    private static QelXMaster Instance { get; set; } = new();

    /// <summary>Table names and their row types.</summary>
    public static void SetConfigMapper(IReadOnlyDictionary<string, Type> mapper) => Instance._configMapper = new(mapper);

    public static void SetCmsMapper(IReadOnlyDictionary<string, Type> mapper) => Instance._cmsMapper = new(mapper);

    public static int GetConfigVersion() => QelRemoteConfigMgr.Instance.GetVersion();

    public static int GetCmsVersion() => QelRemoteCmsMgr.Instance.GetVersion();

    /// <summary>In table order; the rows are shared and never changed.</summary>
    public static List<T> GetRawMetas<T>() where T : class =>
        IsInitializeFinished && Instance._dataListDic.TryGetValue(typeof(T), out var rows) ? new List<T>((List<T>)rows) : [];

    /// <summary>A key of the wrong type finds nothing: "12" is not 12.</summary>
    public static T? GetRawMeta<T>(object key) where T : class, IPrimaryKey
    {
        if (!IsInitializeFinished) return null;
        if (!Instance._dataMapDic.TryGetValue(typeof(T), out var map))
        {
            var rows = GetRawMetas<T>();
            Instance._dataMapDic[typeof(T)] = map = new(rows.Count);
            // A later row with the same key counts.
            foreach (var row in rows) map[row.GetKey()] = row;
        }

        return (T?)map.GetValueOrDefault(key);
    }

    /// <summary>For the pages that show tables to developers.</summary>
    public static List<object> Internal_GetRawMetasAsObject(Type rowType) =>
        IsInitializeFinished && Instance._dataListDic.TryGetValue(rowType, out var rows) ? [.. rows.Cast<object>()] : [];

    /// <summary>For trying things out: rows over those that ship, until the game ends.</summary>
    internal static void AddRows<T>(params IEnumerable<T> rows) where T : class, IPrimaryKey
    {
        Instance._dataListDic[typeof(T)] = new List<T>([.. GetRawMetas<T>(), .. rows]);
        Instance._dataMapDic.Remove(typeof(T));
        ConfigDictionary.Clear();
    }

    /// <summary>For trying things out: these rows count over those that ship, or alone, until the result is called.</summary>
    internal static Action UseRows<T>(IEnumerable<T> rows, bool alone = false) where T : class, IPrimaryKey
    {
        var before = GetRawMetas<T>();
        Use([.. alone ? [] : before, .. rows]);
        return () => Use(before);

        static void Use(List<T> all)
        {
            Instance._dataListDic[typeof(T)] = all;
            Instance._dataMapDic.Remove(typeof(T));
            ConfigDictionary.Clear();
        }
    }

    public static Dictionary<string, Type> DebugGetAllMapper()
    {
        var all = new Dictionary<string, Type>(Instance._configMapper);
        foreach (var (name, type) in Instance._cmsMapper) all[name] = type;
        return all;
    }

    public static void LogAppAction(string name, object? value = null) => QelABTestManager.Instance.LogAppAction(name, value);

    public static void LogFeatureAction(string featureId, string actionName, object? value = null) => QelABTestManager.Instance.LogFeatureAction(featureId, actionName, value);

    public static List<string> GetAbAppliedCombList() => QelABTestManager.Instance.GetAbAppliedCombList();

    public static void Log(string text) => Engine.Log.Info($"{_LogTag} {text}");

    private static void Reset()
    {
        Instance = new QelXMaster();
        ReportedKeyList.Clear();
        ConfigDictionary.Clear();
    }
}
