namespace QuietPieces.Base.Feedback;

/// <summary>The pools of the game, by name.</summary>
public sealed class RecyclableManager : Singleton<RecyclableManager>
{
    private static SceneObject? _gameObject;
    private readonly Dictionary<string, RecyclablePool> _recyclablePools = [];

    static RecyclableManager() => Statics.OnReset(() => _gameObject = null);

    /// <summary>Templates and parked objects hang here.</summary>
    public static SceneObject Holder => _gameObject.Alive() ? _gameObject : _gameObject = new SceneObject("RecyclableManager");

    public static RectTransform Trans => Holder.Transform;

    public bool InitObjectPool(string poolName, SceneObject? original, Type type, int countLimit, bool isAlwaysNew = false) =>
        InitObjectPool(poolName, original, "", type, countLimit, isAlwaysNew);

    /// <summary>The template is either given or loaded from the path.</summary>
    public bool InitObjectPool(string poolName, SceneObject? original, string url, Type type, int countLimit, bool isAlwaysNew = false)
    {
        if (string.IsNullOrEmpty(poolName)) return Refuse("RecyclableManager pool name is null", poolName);
        if (_recyclablePools.ContainsKey(poolName)) return Refuse("RecyclableManager pool name duplicate", poolName);
        if (original is null)
        {
            if (string.IsNullOrEmpty(url)) return Refuse("RecyclableManager pool all is null", poolName);
            // A template belongs to all who load it; the pool renames and hides its own.
            original = StaticResourceLoader.Load<SceneObject>(url)?.Clone();
            if (original is null) return Refuse("RecyclableManager pool obj at url is not exist", poolName);
        }

        if (!original.Alive()) return Refuse("RecyclableManager pool original is not exist", poolName);
        _recyclablePools[poolName] = new RecyclablePool(poolName, original, type, countLimit, isAlwaysNew);
        return true;
    }

    public void WarmObjectPool(string poolName, int count)
    {
        if (TryGetPool(poolName) is not { } pool)
        {
            Refuse("RecyclableManager warm action pool not exist", poolName);
            return;
        }

        QelLog.LogTrace($"Recyclable pool warm action name: {poolName}, count: {count}");
        pool.WarmPool(count);
    }

    public SceneObject? GetObject(string poolName, SceneObject? parent)
    {
        if (TryGetPool(poolName) is { } pool) return pool.GetObject(parent);
        Refuse("RecyclableManager get action pool not exist", poolName);
        return null;
    }

    public void RecycleObject(string poolName, SceneObject? obj)
    {
        if (TryGetPool(poolName) is { } pool) pool.RecycleObject(obj);
        else if (obj.Alive()) obj.Destroy();
    }

    public bool IsPoolExist(string poolName)
    {
        if (!string.IsNullOrEmpty(poolName)) return _recyclablePools.ContainsKey(poolName);
        QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Res, "RecyclableManager is exist action poolName is null!", FatalLevel.Normal);
        return false;
    }

    public void DestroyPoolByName(string poolName)
    {
        if (string.IsNullOrEmpty(poolName))
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Res, "RecyclableManager destroy pool by name action poolName is null!", FatalLevel.Normal);
            return;
        }

        if (_recyclablePools.Remove(poolName, out var pool)) pool.Destroy();
    }

    public RecyclablePool? TryGetPool(string poolName) => string.IsNullOrEmpty(poolName) ? null : _recyclablePools.GetValueOrDefault(poolName);

    private static bool Refuse(string message, string poolName)
    {
        QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Res, message, new() { ["poolName"] = poolName }, FatalLevel.Normal);
        return false;
    }
}
