using System.Globalization;

namespace QuietPieces.Game.Tables;

/// <summary>Settings by key. What doesn't convert gives the caller's default; a missing key is reported once.</summary>
public static partial class QelXMaster
{
    private static readonly List<string> ReportedKeyList = [];
    private static readonly Dictionary<(Type Row, string Key, string Column, Type Result), object?> ConfigDictionary = [];

    public static bool GameConfigBoolValue(string key, bool otherwise = false) => Game(key, otherwise);

    public static int GameConfigIntValue(string key, int otherwise = 0) => Game(key, otherwise);

    public static float GameConfigFloatValue(string key, float otherwise = 0) => Game(key, otherwise);

    public static string GameConfigStringValue(string key, string otherwise = "") => Game(key, otherwise);

    public static int[]? GameConfigIntArrayValue(string key, int[]? otherwise = null) => Game(key, otherwise);

    public static float[]? GameConfigFloatArrayValue(string key, float[]? otherwise = null) => Game(key, otherwise);

    public static string[] GameConfigStringArrayValue(string key, string[]? otherwise = null) => Game(key, otherwise ?? []);

    public static bool GroupConfigBoolValue<T>(string key, Func<T, string> column, bool otherwise = false) where T : class, IPrimaryKey => Group(key, column, otherwise);

    public static int GroupConfigIntValue<T>(string key, Func<T, string> column, int otherwise = 0) where T : class, IPrimaryKey => Group(key, column, otherwise);

    public static float GroupConfigFloatValue<T>(string key, Func<T, string> column, float otherwise = 0) where T : class, IPrimaryKey => Group(key, column, otherwise);

    public static string GroupConfigStringValue<T>(string key, Func<T, string> column, string otherwise = "") where T : class, IPrimaryKey => Group(key, column, otherwise);

    public static int[]? GroupConfigIntArrayValue<T>(string key, Func<T, string> column, int[]? otherwise = null) where T : class, IPrimaryKey => Group(key, column, otherwise);

    public static IReadOnlyList<string> GetReportedKeyList() => ReportedKeyList;

    private static T Game<T>(string key, T otherwise) => Group<ConfigGameRawMeta, T>(key, static row => row.Value, otherwise);

    private static TResult Group<TRow, TResult>(string key, Func<TRow, string> column, TResult otherwise) where TRow : class, IPrimaryKey
    {
        if (!IsInitializeFinished) return otherwise;
        if (GetRawMeta<TRow>(key) is not { } row)
        {
            if (ReportedKeyList.Contains(key)) return otherwise;
            ReportedKeyList.Add(key);
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_XMaster, "config key 404", new() { ["key"] = key, ["type"] = typeof(TRow).Name }, FatalLevel.Normal);
            return otherwise;
        }

        string text = column(row);
        var cacheKey = (typeof(TRow), key, text, typeof(TResult));
        if (ConfigDictionary.TryGetValue(cacheKey, out object? known)) return (TResult)known!;
        object? value = Convert(text, typeof(TResult));
        // A default that was used is kept for later readers, too.
        ConfigDictionary[cacheKey] = value ?? otherwise;
        return value is null ? otherwise : (TResult)value;
    }

    private static object? Convert(string text, Type type)
    {
        if (text.Length == 0) return null;
        if (type == typeof(string)) return text;
        if (type == typeof(bool)) return text.ToUpperInvariant() switch { "T" or "TRUE" or "1" or "YES" => true, "F" or "FALSE" or "0" or "NO" => false, _ => null };
        if (type == typeof(int)) return int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int i) ? i : null;
        if (type == typeof(float)) return float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float f) ? f : null;
        string[] pieces = text.Split('|');
        if (type == typeof(string[])) return pieces;
        if (type == typeof(int[])) return All<int>(pieces);
        return type == typeof(float[]) ? All<float>(pieces) : null;
    }

    private static T[]? All<T>(string[] pieces)
    {
        object?[] values = [.. pieces.Select(p => Convert(p, typeof(T)))];
        return values.Contains(null) ? null : [.. values.Cast<T>()];
    }
}
