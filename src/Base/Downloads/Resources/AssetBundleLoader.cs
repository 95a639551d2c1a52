using System.Globalization;

namespace QuietPieces.Base.Downloads;

/// <summary>Loads from shipped bundles, one request after another. Open bundles are closed again when nothing is asked for a while.</summary>
public sealed class AssetBundleLoader : IResourceLoader
{
    private const int BundleReleaseInterval = 60;
    private readonly Dictionary<int, AssetBundleCache> _assetBundleCaches = [];
    private readonly Dictionary<int, AssetBundleMeta> _assetBundleMetas = LocalTables.ReadByKey<int, AssetBundleMeta>("res_asset_bundle");
    private readonly Queue<IEnumerator<Wait?>> _assetBundleLoadRequestQueue = [];
    private int _currentReleaseCount;

    public AssetBundleLoader() => QelCoroutineUtil.StartCoroutine(LoadAndRelease());

    public static string RawPath => Path.Combine(Assets.Folder, "assetbundles");

    public static string GetAssetBundlePath(AssetBundleMeta row) => Path.Combine(RawPath, row.path, $"{row.name}_{row.hash}");

    public AssetBundleMeta? FindBundleModel(int id) => _assetBundleMetas.GetValueOrDefault(id);

    public T? Load<T>(string groupPath, string path) where T : class => null;

    public T[]? LoadAll<T>(string groupPath, string path) where T : class => null;

    public void LoadAsync<T>(string groupPath, string path, Action<T?> finished) where T : class
    {
        _assetBundleLoadRequestQueue.Enqueue(WithBundle(groupPath, "LoadAsyncCoroutine", Load));

        IEnumerator<Wait?> Load(Bundle? bundle)
        {
            var load = bundle?.LoadAsync<T>(path);
            if (load is not null) yield return Wait.Until(() => load.IsCompleted);
            finished(load?.Result);
        }
    }

    public void LoadAllAsync<T>(string groupPath, string path, Action<T[]?> finished) where T : class
    {
        _assetBundleLoadRequestQueue.Enqueue(WithBundle(groupPath, "LoadAllAsyncCoroutine", Load));

        IEnumerator<Wait?> Load(Bundle? bundle)
        {
            if (bundle is null)
            {
                finished(null);
                yield break;
            }

            var load = Task.WhenAll(bundle.Names.Select(bundle.LoadAsync<T>));
            yield return Wait.Until(() => load.IsCompleted);
            finished(load.Result.Contains(null) ? null : [.. load.Result.OfType<T>()]);
        }
    }

    public bool DestroyResource(string groupPath, string path, object resource) => true;

    private static int Number(string text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int id) ? id : 0;

    private static void Report(string message, string bundleId, Exception? e = null, string? requestError = null)
    {
        var extra = new Dictionary<string, string> { ["bundleId"] = bundleId };
        if (requestError is not null) extra["request.error"] = requestError;
        QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Res, message, e, extra, FatalLevel.Normal);
    }

    private IEnumerator<Wait?> LoadAndRelease()
    {
        while (true)
        {
            if (_assetBundleLoadRequestQueue.TryDequeue(out var job))
            {
                yield return QelCoroutineUtil.StartCoroutine(job);
                continue;
            }

            ReleaseBundles();
            yield return null;
        }
    }

    private void ReleaseBundles()
    {
        if (_currentReleaseCount < BundleReleaseInterval)
        {
            _currentReleaseCount++;
            return;
        }

        if (_assetBundleCaches.Count == 0) return;
        foreach (var (id, cache) in _assetBundleCaches.ToArray())
        {
            if (cache.ReferenceCount > 1) continue;
            cache.Bundle.Close(destroyAssets: false);
            _assetBundleCaches.Remove(id);
        }

        _currentReleaseCount = 0;
    }

    /// <summary>Opens the bundle if it must, then goes on with it, or with null.</summary>
    private IEnumerator<Wait?> WithBundle(string groupPath, string caller, Func<Bundle?, IEnumerator<Wait?>> then)
    {
        int id = Number(groupPath);
        Bundle? bundle = null;
        if (FindBundleModel(id) is not { } row)
        {
            Report($"bundletable does not exist {caller}", groupPath);
        }
        else
        {
            if (!_assetBundleCaches.ContainsKey(id))
            {
                yield return QelCoroutineUtil.StartCoroutine(LoadDependencies(row));
                yield return QelCoroutineUtil.StartCoroutine(Fetch(row));
            }

            if (_assetBundleCaches.TryGetValue(id, out var cache)) bundle = cache.Bundle;
            else Report("_assetBundleCaches can't find", id.ToString(CultureInfo.InvariantCulture));
        }

        yield return QelCoroutineUtil.StartCoroutine(then(bundle));
    }

    private IEnumerator<Wait?> LoadDependencies(AssetBundleMeta row)
    {
        if (row.dependencies.Length == 0) yield break;
        foreach (int id in row.dependencies.Split('_').Select(Number))
        {
            if (_assetBundleCaches.ContainsKey(id)) continue;
            if (FindBundleModel(id) is not { } needed)
            {
                Report("bundletable does not exist _LoadDependencyCoroutine", id.ToString(CultureInfo.InvariantCulture));
                yield break;
            }

            yield return QelCoroutineUtil.StartCoroutine(Fetch(needed));
        }
    }

    private IEnumerator<Wait?> Fetch(AssetBundleMeta row)
    {
        string id = row.bundle_id.ToString(CultureInfo.InvariantCulture);
        Task<Bundle?> open;
        try
        {
            open = Bundle.OpenAsync(File.OpenRead(GetAssetBundlePath(row)));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Report("load AssetBundle network mistake LoadAssetBundleCoroutine", id, requestError: e.Message);
            yield break;
        }

        yield return Wait.Until(() => open.IsCompleted);
        if (open.Exception is { } error) Report("load AssetBundle, GetContent collapse", id, error);
        else if (open.Result is { } bundle) _assetBundleCaches[row.bundle_id] = new AssetBundleCache(1, bundle);
        else Report("load AssetBundle, GetContent mistake：AssetBundle is null", id);
    }

    public readonly record struct AssetBundleCache(int ReferenceCount, Bundle Bundle);
}
