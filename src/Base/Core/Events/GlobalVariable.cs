namespace QuietPieces.Base.Core;

/// <summary>The app-wide events by name. One is made at its first use and goes with its last user.</summary>
public static class GlobalVariable
{
    private static readonly Dictionary<string, RefObject> _buffer = [];

    static GlobalVariable() => Statics.OnReset(OnRuntimeInit);

    public static T? Load<T>(string key) where T : class, INameable, new()
    {
        var entry = Internal_Get<T>(key);
        if (entry.Value is not T found) return null;
        Internal_RefIncrease(entry);
        return found;
    }

    /// <summary>Gives back what Load has taken.</summary>
    public static void Release(INameable? variable)
    {
        if (variable is not null && _buffer.TryGetValue(variable.Name, out var entry)) Internal_RefDecrease(entry);
    }

    /// <summary>Empties the registry; runs before the first scene.</summary>
    public static void OnRuntimeInit() => _buffer.Clear();

    public static void Internal_GetAll(List<RefObject>? into) => into?.AddRange(_buffer.Values);

    internal static RefObject Internal_Get<T>(string key) where T : INameable, new()
    {
        if (!_buffer.TryGetValue(key, out var entry)) _buffer[key] = entry = new RefObject(new T { Name = key });
        return entry;
    }

    internal static void Internal_RefIncrease(RefObject refObj)
    {
        if (_buffer.ContainsKey(refObj.Value.Name)) refObj.RefCount++;
    }

    internal static void Internal_RefDecrease(RefObject refObj)
    {
        if (_buffer.ContainsKey(refObj.Value.Name) && --refObj.RefCount <= 0) _buffer.Remove(refObj.Value.Name);
    }

    public sealed class RefObject(INameable value)
    {
        public int RefCount { get; set; }

        public INameable Value { get; } = value;
    }
}

/// <summary>Subscribes and raises by name. The key's first use decides which kind of event it is.</summary>
public static class QelEvent
{
    public static void Subscribe(string eventKey, Action onEventRaise)
    {
        var entry = GlobalVariable.Internal_Get<ShareEvent>(eventKey);
        if (((ShareEvent)entry.Value).Subscribe(onEventRaise)) GlobalVariable.Internal_RefIncrease(entry);
    }

    public static void UnSubscribe(string eventKey, Action onEventRaise)
    {
        var entry = GlobalVariable.Internal_Get<ShareEvent>(eventKey);
        if (((ShareEvent)entry.Value).UnSubscribe(onEventRaise)) GlobalVariable.Internal_RefDecrease(entry);
    }

    public static void Subscribe<T>(string eventKey, Action<T> onEventRaise)
    {
        var entry = GlobalVariable.Internal_Get<ShareEvent<T>>(eventKey);
        if (((ShareEvent<T>)entry.Value).Subscribe(onEventRaise)) GlobalVariable.Internal_RefIncrease(entry);
    }

    public static void UnSubscribe<T>(string eventKey, Action<T> onEventRaise)
    {
        var entry = GlobalVariable.Internal_Get<ShareEvent<T>>(eventKey);
        if (((ShareEvent<T>)entry.Value).UnSubscribe(onEventRaise)) GlobalVariable.Internal_RefDecrease(entry);
    }

    public static void Raise(string eventKey) => ((ShareEvent)GlobalVariable.Internal_Get<ShareEvent>(eventKey).Value).Raise();

    public static void Raise<T>(string eventKey, T data) => ((ShareEvent<T>)GlobalVariable.Internal_Get<ShareEvent<T>>(eventKey).Value).Raise(data);
}
