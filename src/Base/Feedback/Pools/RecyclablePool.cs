namespace QuietPieces.Base.Feedback;

/// <summary>Copies of one template. Who comes back is parked for the next taker, oldest first.</summary>
public sealed class RecyclablePool
{
    private const int MostWarmed = 1000;
    private readonly Queue<SceneObject> _objects = [];
    private readonly string _poolName;
    private readonly Type _type;
    private readonly int _countLimit;
    private readonly bool _isAlwaysNew;
    private SceneObject? _originalObject;

    public RecyclablePool(string poolName, SceneObject original, Type type, int countLimit, bool isAlwaysNew)
    {
        (_poolName, _originalObject, _type, _countLimit, _isAlwaysNew) = (poolName, original, type, countLimit, isAlwaysNew);
        original.Name = poolName + "_Original";
        original.Active = false;
        original.SetParent(RecyclableManager.Holder);
    }

    private bool Parks => !_isAlwaysNew && _countLimit > 0;

    public SceneObject? GetObject(SceneObject? parent)
    {
        while (!_isAlwaysNew && _objects.TryDequeue(out var parked))
        {
            if (!parked.Alive()) continue;
            ExtensionTool.SetParent(parked, parent);
            GetRecyclableMono(parked)?.OnRecyclableFetched();
            return parked;
        }

        return MakeObject(parent);
    }

    /// <summary>Beyond the limit it is destroyed.</summary>
    public void RecycleObject(SceneObject? obj)
    {
        if (!obj.Alive()) return;
        if (!Parks || _objects.Count >= _countLimit)
        {
            GetRecyclableMono(obj)?.OnRecyclableDestroy();
            obj.Destroy();
            return;
        }

        GetRecyclableMono(obj)?.OnRecyclableRecycled();
        obj.Active = false;
        ExtensionTool.SetParent(obj, RecyclableManager.Holder);
        _objects.Enqueue(obj);
    }

    public void WarmPool(int count)
    {
        if (count > MostWarmed)
        {
            QelLog.LogTrace($"Recyclable pool warm action name: {_poolName}, exceeds upper limit");
            return;
        }

        while (Parks && _objects.Count < Math.Min(_countLimit, count) && MakeObject(RecyclableManager.Holder) is { } made) RecycleObject(made);
    }

    /// <summary>What is in use lives on, and is destroyed when it comes back.</summary>
    public void Destroy()
    {
        while (_objects.TryDequeue(out var parked)) parked.Destroy();
        _originalObject?.Destroy();
        _originalObject = null;
        MgrUnloadAssets.PreUnloadUnusedAssets();
    }

    private SceneObject? MakeObject(SceneObject? parent)
    {
        if (CanvasController.InstantiateGameObject(_originalObject, parent) is not { } made) return null;
        GetRecyclableMono(made)?.OnRecyclableCreate();
        return made;
    }

    private RecyclableMono? GetRecyclableMono(SceneObject obj) =>
        typeof(RecyclableMono).IsAssignableFrom(_type) ? (RecyclableMono)(obj.Get(_type) ?? obj.Add(_type)) : null;
}
