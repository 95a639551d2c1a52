namespace QuietPieces.Base.Core;

/// <summary>Small values that last. Each key stays with one type. Any thread.</summary>
public static class QelPreferences
{
    public static bool HasKey(string key) => Stores.Player.Has(key);

    public static string GetString(string key, string defaultValue = "") => Stores.Player.GetString(key, defaultValue);

    public static void SetString(string key, string value) => Stores.Player.Set(key, value);

    public static int GetInt(string key, int defaultValue = 0) => Stores.Player.GetInt(key, defaultValue);

    public static void SetInt(string key, int value) => Stores.Player.Set(key, value);

    public static int IncreaseInt(string key) => Stores.Player.Increase(key);

    public static float GetFloat(string key, float defaultValue = 0) => Stores.Player.GetFloat(key, defaultValue);

    public static void SetFloat(string key, float value) => Stores.Player.Set(key, value);

    public static bool GetBool(string key, bool defaultValue = false) => GetInt(key, defaultValue ? 1 : 0) != 0;

    public static void SetBool(string key, bool value) => SetInt(key, value ? 1 : 0);

    /// <summary>Times are kept as text; what is no number reads as the default.</summary>
    public static long GetLong(string key, long defaultValue = 0) =>
        long.TryParse(GetString(key), System.Globalization.CultureInfo.InvariantCulture, out long value) ? value : defaultValue;

    public static void SetLong(string key, long value) => SetString(key, value.ToString(System.Globalization.CultureInfo.InvariantCulture));

    public static void DeleteKey(string key) => Stores.Player.Delete(key);

    /// <summary>Copies what older versions kept in the engine's store. What isn't there is left out; nothing is removed.</summary>
    public static void MigratePrefsData(string[] savedStringList, string[] savedIntList, string[] savedFloatList)
    {
        foreach (string key in savedStringList.Where(Stores.Engine.Has)) SetString(key, Stores.Engine.GetString(key, ""));
        foreach (string key in savedIntList.Where(Stores.Engine.Has)) SetInt(key, Stores.Engine.GetInt(key, 0));
        foreach (string key in savedFloatList.Where(Stores.Engine.Has)) SetFloat(key, Stores.Engine.GetFloat(key, 0));
    }

    public static void DeleteAll() => Stores.Player.DeleteAll();
}
