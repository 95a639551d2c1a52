using SQLite;

namespace QuietPieces.Game.Boot;

internal sealed class ConfigProvider : IConfigProvider
{
    public bool ClientGameConfigBoolValue(string key, bool defaultValue) => QelXMaster.GameConfigBoolValue(key, defaultValue);

    public int ClientGameConfigIntValue(string key, int defaultValue) => QelXMaster.GameConfigIntValue(key, defaultValue);

    public string ClientGameConfigStringValue(string key, string defaultValue) => QelXMaster.GameConfigStringValue(key, defaultValue);

    public float ClientGameConfigFloatValue(string key, float defaultValue) => QelXMaster.GameConfigFloatValue(key, defaultValue);

    public List<T> GetRawMetas<T>() where T : class => QelXMaster.GetRawMetas<T>();
}

internal sealed class PrefsImp : IPrefsApi
{
    public void SetString(string key, string value) => QelPreferences.SetString(key, value);

    public string GetString(string key, string defaultValue) => QelPreferences.GetString(key, defaultValue);

    public void SetInt(string key, int value) => QelPreferences.SetInt(key, value);

    public int GetInt(string key, int defaultValue) => QelPreferences.GetInt(key, defaultValue);
}

internal sealed class EventImp : IEventApi
{
    public void UnSubscribe(string eventKey, Action action) => QelEvent.UnSubscribe(eventKey, action);

    public void Subscribe(string eventKey, Action action) => QelEvent.Subscribe(eventKey, action);

    public void UnSubscribe<TData>(string eventKey, Action<TData> action) => QelEvent.UnSubscribe(eventKey, action);

    public void Subscribe<TData>(string eventKey, Action<TData> action) => QelEvent.Subscribe(eventKey, action);

    public void Raise(string key) => QelEvent.Raise(key);

    public void Raise<TData>(string key, TData data) => QelEvent.Raise(key, data);
}

/// <summary>Rows without a key are only ever appended.</summary>
internal sealed class DataBaseImp : IDataBaseApi
{
    private readonly SQLiteConnection _connection = QelDBUtil.GetSqLiteConnection();
    private readonly HashSet<Type> _createdTableSet = [];

    public void InsertOrReplace(object row) => QelDBUtil.InsertOrReplace(row, _connection);

    public IEnumerable<T> Load<T>() where T : new()
    {
        if (_createdTableSet.Add(typeof(T))) _connection.CreateTable<T>();
        return _connection.Table<T>();
    }
}

internal sealed class Logger : ILogger
{
    public void Log(string msg) { }

    public void LogFatal(string msg, Exception? exception) =>
        QelLog.LogFatal(QelErrorDomain.QelErrorDomain_UI, msg, exception, null, FatalLevel.Normal);
}
