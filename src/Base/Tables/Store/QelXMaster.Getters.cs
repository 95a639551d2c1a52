namespace QuietPieces.Base.Tables;

/// <summary>
/// Settings by key. What doesn't convert gives the caller's default. Each value is converted once; reading it again costs one look-up and allocates nothing.
/// </summary>
public sealed partial class QelXMaster
{
    private const char Separator = '|';
    private static readonly List<string> ReportedKeyList = [];

    /// <summary>Cell is null for the settings of the game, whose rows have but one.</summary>
    private static readonly Dictionary<(Type Row, string Key, string? Cell), object> ConfigDictionary = [];

    public static bool GameConfigBoolValue(string key, bool otherwise = false) => GameConfigResult(key, otherwise);

    public static int GameConfigIntValue(string key, int otherwise = 0) => GameConfigResult(key, otherwise);

    public static int[]? GameConfigIntArrayValue(string key, int[]? otherwise = null) => GameConfigResult(key, otherwise);

    public static float GameConfigFloatValue(string key, float otherwise = 0) => GameConfigResult(key, otherwise);

    public static float[]? GameConfigFloatArrayValue(string key, float[]? otherwise = null) => GameConfigResult(key, otherwise);

    public static string GameConfigStringValue(string key, string otherwise = "") => GameConfigResult(key, otherwise);

    public static string[] GameConfigStringArrayValue(string key, string[]? otherwise = null) => GameConfigResult(key, otherwise ?? []);

    public static bool GroupConfigBoolValue<T>(string key, Func<T, string> column, bool otherwise = false) where T : class, IPrimaryKey => GroupConfigResult(key, column, otherwise);

    public static int GroupConfigIntValue<T>(string key, Func<T, string> column, int otherwise = 0) where T : class, IPrimaryKey => GroupConfigResult(key, column, otherwise);

    public static int[]? GroupConfigIntArrayValue<T>(string key, Func<T, string> column, int[]? otherwise = null) where T : class, IPrimaryKey => GroupConfigResult(key, column, otherwise);

    public static float GroupConfigFloatValue<T>(string key, Func<T, string> column, float otherwise = 0) where T : class, IPrimaryKey => GroupConfigResult(key, column, otherwise);

    public static float[]? GroupConfigFloatArrayValue<T>(string key, Func<T, string> column, float[]? otherwise = null) where T : class, IPrimaryKey => GroupConfigResult(key, column, otherwise);

    public static string GroupConfigStringValue<T>(string key, Func<T, string> column, string otherwise = "") where T : class, IPrimaryKey => GroupConfigResult(key, column, otherwise);

    public static string[]? GroupConfigStringArrayValue<T>(string key, Func<T, string> column, string[]? otherwise = null) where T : class, IPrimaryKey => GroupConfigResult(key, column, otherwise);

    /// <summary>Keys that were asked for and have no row, each once.</summary>
    public static List<string> GetReportedKeyList() => ReportedKeyList;

    public static T ParseConfigString<T>(string? text, T otherwise) => GetValueWithStr(text, typeof(T), otherwise) is T value ? value : otherwise;

    /// <summary>Lists have bars between, and one piece that doesn't convert spoils them.</summary>
    public static object? GetValueWithStr(string? text, Type? type, object? otherwise)
    {
        if (type is null || string.IsNullOrEmpty(text)) return otherwise;
        if (type == typeof(string)) return text;
        if (type == typeof(bool)) return text.ToUpperInvariant() switch { "T" or "TRUE" or "1" or "YES" => true, "F" or "FALSE" or "0" or "NO" => false, _ => otherwise };
        if (type == typeof(int)) return QelValueUtils.IntTryParse(text, out int number) ? number : otherwise;
        if (type == typeof(float)) return QelValueUtils.FloatTryParse(text, out float fraction) ? fraction : otherwise;
        if (type == typeof(string[])) return text.Split(Separator);
        if (type == typeof(int[])) return Pieces<int>(text, QelValueUtils.IntTryParse) ?? otherwise;
        return type == typeof(float[]) ? Pieces<float>(text, QelValueUtils.FloatTryParse) ?? otherwise : otherwise;
    }

    private static T GameConfigResult<T>(string key, T otherwise)
    {
        var place = (typeof(ConfigGameRawMeta), key, (string?)null);
        if (ConfigDictionary.TryGetValue(place, out object? known) && known is Converted<T> value) return value.Value;
        return GetConfigModel<ConfigGameRawMeta>(key) is { } row ? Convert(place, row.Value, otherwise) : otherwise;
    }

    private static TResult GroupConfigResult<TRow, TResult>(string key, Func<TRow, string> column, TResult otherwise) where TRow : class, IPrimaryKey
    {
        if (GetConfigModel<TRow>(key) is not { } row) return otherwise;
        string cell = column(row);
        var place = (typeof(TRow), key, (string?)cell);
        return ConfigDictionary.TryGetValue(place, out object? known) && known is Converted<TResult> value ? value.Value : Convert(place, cell, otherwise);
    }

    private static T Convert<T>((Type, string, string?) place, string text, T otherwise)
    {
        var converted = new Converted<T>(ParseConfigString(text, otherwise));
        // A default that was used is kept for later readers, too.
        ConfigDictionary[place] = converted;
        return converted.Value;
    }

    private static T? GetConfigModel<T>(string key) where T : class, IPrimaryKey
    {
        if (!IsInitializeFinished) return null;
        var row = GetRawMeta<T>(key);
        if (row is not null || ReportedKeyList.Contains(key)) return row;
        ReportedKeyList.Add(key);
        QelLog.LogFatal(QelErrorDomain.QelErrorDomain_XMaster, "config key 404", new() { ["key"] = key, ["type"] = typeof(T).Name }, FatalLevel.Normal);
        return null;
    }

    private delegate bool TryParse<T>(string? text, out T value);

    private static T[]? Pieces<T>(string text, TryParse<T> parse)
    {
        string[] pieces = text.Split(Separator);
        var values = new T[pieces.Length];
        for (int i = 0; i < pieces.Length; i++)
        {
            if (!parse(pieces[i], out values[i])) return null;
        }

        return values;
    }

    /// <summary>Serves only readers of the same type.</summary>
    private sealed record Converted<T>(T Value);
}
