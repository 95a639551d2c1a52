namespace QuietPieces.Story;

public interface IConfigProvider
{
    bool ClientGameConfigBoolValue(string key, bool defaultValue);

    int ClientGameConfigIntValue(string key, int defaultValue);

    string ClientGameConfigStringValue(string key, string defaultValue);

    float ClientGameConfigFloatValue(string key, float defaultValue);

    /// <summary>The rows of a table; none while it isn't loaded.</summary>
    List<T> GetRawMetas<T>() where T : class;
}

public interface IPrefsApi
{
    void SetString(string key, string value);

    string GetString(string key, string defaultValue);

    void SetInt(string key, int value);

    int GetInt(string key, int defaultValue);
}

/// <summary>Named events that the whole game hears.</summary>
public interface IEventApi
{
    void UnSubscribe(string eventKey, Action action);

    void Subscribe(string eventKey, Action action);

    void UnSubscribe<TData>(string eventKey, Action<TData> action);

    void Subscribe<TData>(string eventKey, Action<TData> action);

    void Raise(string key);

    void Raise<TData>(string key, TData data);
}

public interface IDataBaseApi
{
    void InsertOrReplace(object row);

    /// <summary>In the order in which they were written.</summary>
    IEnumerable<T> Load<T>() where T : new();
}

public interface ILogger
{
    void Log(string msg);

    void LogFatal(string msg, Exception? exception);
}

/// <summary>The story's words in the log.</summary>
public static class MainStoryLog
{
    public static void Log(string msg) => MainStoryRepository.Logger.Log(msg);

    public static void LogFatal(string msg, Exception? e = null) => MainStoryRepository.Logger.LogFatal(msg, e);

    /// <summary>Past the game, straight to the engine.</summary>
    public static void LogError(string s) => Engine.Log.Error(s);
}
