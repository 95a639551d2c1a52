namespace QuietPieces.Base.Downloads;

/// <summary>One resource that was asked for at least once. It may be loaded, released and loaded again.</summary>
public sealed class ResourceData(ResourceMeta meta, IResourceLoader loader)
{
    private readonly ResourceMeta _resourceMeta = meta;
    private readonly IResourceLoader _resourceLoader = loader;
    private readonly HashSet<object> _resourcesInUse = [];
    private object? _resource;
    private object[]? _resourceArray;

    public enum LoaderType
    {
        Resource = 0,
        AssetBundle = 1,
        Addressable = 2,
    }

    /// <summary>The registry never releases it on its own.</summary>
    public bool DontDestroyOnLoad { get; set; }

    /// <summary>Tells whether there is something now. Shipped assets are there within the call.</summary>
    public void LoadResource<T>(Action<bool>? finished) where T : class
    {
        string group = _resourceMeta.resource_group;
        switch ((LoaderType)_resourceMeta.loader_type)
        {
            case LoaderType.Resource:
                if (!IsLoaded<T>() && _resourceMeta.batch_load) SetResourceAll(_resourceLoader.LoadAll<T>(group, _resourceMeta.path));
                else if (!IsLoaded<T>()) SetResource(_resourceLoader.Load<T>(group, $"{_resourceMeta.path}/{_resourceMeta.name}"));
                finished?.Invoke(IsLoaded<T>());
                break;
            case LoaderType.AssetBundle when IsLoaded<T>():
                finished?.Invoke(true);
                break;
            case LoaderType.AssetBundle when _resourceMeta.batch_load:
                _resourceLoader.LoadAllAsync<T>(group, "", all =>
                {
                    SetResourceAll(all);
                    finished?.Invoke(IsLoaded<T>());
                });
                break;
            case LoaderType.AssetBundle:
                _resourceLoader.LoadAsync<T>(group, _resourceMeta.name, one =>
                {
                    SetResource(one);
                    finished?.Invoke(IsLoaded<T>());
                });
                break;
            default:
                // One row of a table must not keep the others from loading.
                QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Res, $"Resource {_resourceMeta.resource_id} has a loader that doesn't exist", FatalLevel.Normal);
                finished?.Invoke(false);
                break;
        }
    }

    public T? GetResource<T>() where T : class => _resource.Alive() ? _resource as T : null;

    public T[]? GetResourceArray<T>() where T : class => _resourceArray is { } all && all.All(static o => o is T) ? [.. all.Cast<T>()] : null;

    public bool ReturnResource<T>() where T : class
    {
        if (_resource is not null) _resourceLoader.DestroyResource(_resourceMeta.resource_group, _resourceMeta.path, _resource);
        return true;
    }

    public void SetResource(object? resource)
    {
        if (resource.Alive()) _resource = resource;
    }

    public void SetResourceAll(object[]? resources)
    {
        if (resources is null) return;
        _resourceArray = resources;
        foreach (object resource in resources) AddToResourcesInUse(resource);
    }

    public void AddToResourcesInUse(object resource) => _resourcesInUse.Add(resource);

    public void RemoveFromResourcesInUse(object resource) => _resourcesInUse.Remove(resource);

    /// <summary>Lets go of it. Holders of a sound or a template go on using it.</summary>
    public bool DestroyResource()
    {
        foreach (object resource in _resourcesInUse) _resourceLoader.DestroyResource(_resourceMeta.resource_group, _resourceMeta.path, resource);
        _resourcesInUse.Clear();
        ReturnResource<object>();
        (_resource, _resourceArray) = (null, null);
        return true;
    }

    /// <summary>A phase loads whatever file has the name. Who then wants an atlas gets one all the same.</summary>
    private bool IsLoaded<T>() where T : class => _resourceMeta.batch_load ? _resourceArray is not null : _resource is T && _resource.Alive();
}
