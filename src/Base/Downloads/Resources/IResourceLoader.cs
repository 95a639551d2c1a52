namespace QuietPieces.Base.Downloads;

/// <summary>One way to load resources. What can't be had is null.</summary>
public interface IResourceLoader
{
    T? Load<T>(string groupPath, string path) where T : class;

    T[]? LoadAll<T>(string groupPath, string path) where T : class;

    void LoadAsync<T>(string groupPath, string path, Action<T?> finished) where T : class;

    void LoadAllAsync<T>(string groupPath, string path, Action<T[]?> finished) where T : class;

    /// <summary>Hands an object back: the next load reads it anew, and its holders go on using it.</summary>
    bool DestroyResource(string groupPath, string path, object resource);
}

/// <summary>Loads from the shipped assets; groups mean nothing there.</summary>
public sealed class ResourceLoader : IResourceLoader
{
    public T? Load<T>(string groupPath, string path) where T : class => Assets.Load<T>(path);

    public T[]? LoadAll<T>(string groupPath, string path) where T : class => Assets.LoadAll<T>(path);

    public void LoadAsync<T>(string groupPath, string path, Action<T?> finished) where T : class
    {
        IEnumerator<Wait?> Steps()
        {
            var request = Assets.LoadAsync<T>(path);
            yield return request;
            finished(request.Asset);
        }

        QelCoroutineUtil.StartCoroutine(Steps());
    }

    public void LoadAllAsync<T>(string groupPath, string path, Action<T[]?> finished) where T : class => finished(null);

    public bool DestroyResource(string groupPath, string path, object resource)
    {
        if (resource is EngineObject asset) Assets.Forget(asset);
        return true;
    }
}

/// <summary>A kind that tables can name, but that this game doesn't have.</summary>
public sealed class AddressableLoader : IResourceLoader
{
    public T? Load<T>(string groupPath, string path) where T : class => null;

    public T[]? LoadAll<T>(string groupPath, string path) where T : class => null;

    public void LoadAsync<T>(string groupPath, string path, Action<T?> finished) where T : class => finished(null);

    public void LoadAllAsync<T>(string groupPath, string path, Action<T[]?> finished) where T : class => finished(null);

    public bool DestroyResource(string groupPath, string path, object resource) => true;
}
