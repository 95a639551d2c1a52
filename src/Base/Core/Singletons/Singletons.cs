namespace QuietPieces.Base.Core;

/// <summary>One object of a manager, made at its first use. A new run of the game begins with a new one.</summary>
public abstract class Singleton<T> where T : Singleton<T>, new()
{
    private static readonly Lock Gate = new();
    private static T? _instance;

    static Singleton() => Statics.OnReset(() => _instance = null);

    public static T Instance
    {
        get
        {
            if (_instance is { } there) return there;
            lock (Gate)
            {
                if (_instance is not null) return _instance;
                _instance = new T();
                _instance.OnCreate();
                return _instance;
            }
        }
    }

    /// <summary>Makes sure that the object exists.</summary>
    public virtual void WakeUp() { }

    protected virtual void OnCreate() { }
}

/// <summary>One component of a manager, on a root object of its own.</summary>
public abstract class MonoSingleton<T> : Component where T : MonoSingleton<T>, new()
{
    private static T? _instance;
    private static bool _isExiting;

    static MonoSingleton() => Statics.OnReset(() => (_instance, _isExiting) = (null, false));

    /// <summary>Once the app quits, nothing is made any more.</summary>
    public static T Instance
    {
        get
        {
            if (_isExiting || _instance != null) return _instance!;
            _instance = Scene.FindComponent<T>();
            if (_instance != null) return _instance;
            _instance = new SceneObject($"{typeof(T).Name} [Singleton]").Add<T>();
            _instance.OnCreate();
            return _instance;
        }
    }

    public virtual void WakeUp() { }

    protected virtual void OnCreate() { }

    protected virtual void OnClean() { }

    protected override void OnDestroy() => OnClean();

    protected override void OnAppQuit() => _isExiting = true;
}

/// <summary>Components that the launcher makes and others look up by their class.</summary>
public static class SingletonObj
{
    private static readonly Dictionary<Type, Component> singleIns = [];

    static SingletonObj() => Statics.OnReset(singleIns.Clear);

    public static T CreateIns<T>(SceneObject? moduleObj = null) where T : Component, new()
    {
        if (GetIns<T>() is { } there && there.Alive()) return there;
        var made = new SceneObject(typeof(T).Name, moduleObj != null ? moduleObj : null).Add<T>();
        singleIns[typeof(T)] = made;
        return made;
    }

    /// <summary>A destroyed component is returned unchanged; test it with Alive().</summary>
    public static T? GetIns<T>() where T : Component => (T?)singleIns.GetValueOrDefault(typeof(T));

    public static void Release(Type type)
    {
        if (singleIns.Remove(type, out var component)) component.Destroy();
    }

    public static void ReleaseAll()
    {
        foreach (var component in singleIns.Values) component.Destroy();
        singleIns.Clear();
    }
}
