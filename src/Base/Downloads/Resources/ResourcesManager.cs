using System.Globalization;

namespace QuietPieces.Base.Downloads;

/// <summary>The resources by number. Knows in which phase of the app each one is wanted.</summary>
public sealed class ResourcesManager : Singleton<ResourcesManager>
{
    private readonly Dictionary<int, ResourceData> _resourcesDataDict = [];
    private readonly Dictionary<int, ResourceMeta> _resourceMetas;
    private readonly Dictionary<int, IResourceLoader> _resourceLoaders;
    private Opportunity _currentOpportunity;

    public ResourcesManager()
    {
        _resourceLoaders = new()
        {
            [(int)ResourceData.LoaderType.Resource] = new ResourceLoader(),
            [(int)ResourceData.LoaderType.AssetBundle] = new AssetBundleLoader(),
            [(int)ResourceData.LoaderType.Addressable] = new AddressableLoader(),
        };
        _resourceMetas = LocalTables.ReadByKey<int, ResourceMeta>("res_resource");
        VibrationPlayer.Single().Init();
    }

    /// <summary>Phases of the app.</summary>
    [Flags]
    public enum Opportunity
    {
        ColdStart = 1,
        List = 2,
        MainPlay = 4,
        FinishedPage = 8,
    }

    /// <summary>Opens a shipped bundle at once. It belongs to the caller.</summary>
    public static Bundle? LoadAssetBundleById(int id)
    {
        var loader = (AssetBundleLoader)Instance._resourceLoaders[(int)ResourceData.LoaderType.AssetBundle];
        if (loader.FindBundleModel(id) is not { } row)
        {
            QelLog.LogFatal(QelErrorDomain.UnhandledException, $"not bundle {id}", FatalLevel.Normal);
            return null;
        }

        try
        {
            return Bundle.Open(File.OpenRead(AssetBundleLoader.GetAssetBundlePath(row)));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Res, $"Bundle {id} can't be opened", e, null, FatalLevel.Normal);
            return null;
        }
    }

    /// <summary>Lets go of what the new phase doesn't want, and loads what it wants from the start.</summary>
    public void OnOpportunityChange(Opportunity opportunity, Action<bool>? finished = null)
    {
        if (opportunity == _currentOpportunity)
        {
            finished?.Invoke(true);
            return;
        }

        OnUnloadOpportunity(opportunity, _ =>
        {
            UnloadUnusedAssets();
            OnLoadOpportunity(opportunity, finished);
            _currentOpportunity = opportunity;
        });
    }

    /// <summary>What was loaded or released before is never loaded again on its own.</summary>
    public void OnLoadOpportunity(Opportunity opportunity, Action<bool>? finished) => LoadResources(
        [.. _resourceMetas.Values.Where(row => (row.lifetime & (int)opportunity) > 0 && row.auto_load && !_resourcesDataDict.ContainsKey(row.resource_id))], finished);

    public void OnUnloadOpportunity(Opportunity opportunity, Action<bool>? finished) =>
        UnloadResources([.. _resourceMetas.Values.Where(row => (row.lifetime & (int)opportunity) == 0)], finished);

    /// <summary>The callback gets the caller's index back, and whether the table knows the number.</summary>
    public void LoadResource(int id, int index, Action<int, bool>? finished) => LoadResource<object>(id, index, finished);

    /// <summary>For what a file can become only when it is asked for, such as an atlas.</summary>
    public void LoadResource<T>(int id, int index, Action<int, bool>? finished) where T : class
    {
        if (_resourceMetas.TryGetValue(id, out var row)) Record(row).LoadResource<T>(_ => finished?.Invoke(index, true));
        else finished?.Invoke(index, false);
    }

    public void LoadResources(List<int> ids, Action<bool>? finished) =>
        LoadResources([.. ids.Select(_resourceMetas.GetValueOrDefault).OfType<ResourceMeta>()], finished);

    public void LoadResources(List<ResourceMeta> rows, Action<bool>? finished)
    {
        int loaded = 0;
        if (rows.Count == 0) CheckActionFinished(0, 0, finished);
        foreach (var row in rows) Record(row).LoadResource<object>(_ => CheckActionFinished(rows.Count, ++loaded, finished));
    }

    public void UnloadResources(List<int> ids, Action<bool>? finished) =>
        UnloadResources([.. ids.Select(_resourceMetas.GetValueOrDefault).OfType<ResourceMeta>()], finished);

    public void UnloadResources(List<ResourceMeta> rows, Action<bool>? finished)
    {
        foreach (var row in rows)
        {
            if (_resourcesDataDict.TryGetValue(row.resource_id, out var data) && !data.DontDestroyOnLoad) data.DestroyResource();
        }

        CheckActionFinished(rows.Count, rows.Count, finished);
    }

    /// <summary>Null, and a report, for what wasn't asked for yet.</summary>
    public ResourceData? GetResourcesData(int id)
    {
        if (_resourcesDataDict.TryGetValue(id, out var data)) return data;
        QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Res, "", new()
        {
            ["resource_id"] = id.ToString(CultureInfo.InvariantCulture),
            ["current_opportunity"] = _currentOpportunity.ToString(),
        }, FatalLevel.Normal);
        return null;
    }

    public bool DontDestroyOnLoad(int id, bool keep) => DontDestroyOnLoad(_resourcesDataDict.GetValueOrDefault(id), keep);

    public bool DontDestroyOnLoad(ResourceData? data, bool keep)
    {
        if (data is null) return false;
        data.DontDestroyOnLoad = keep;
        return true;
    }

    public void UnloadUnusedAssets() => MgrUnloadAssets.UnloadUnusedAssetsAfterSeconds(1);

    public void CheckActionFinished(int needCount, int finishedCount, Action<bool>? finished)
    {
        if (finishedCount >= needCount) finished?.Invoke(true);
    }

    private ResourceData Record(ResourceMeta row)
    {
        if (!_resourcesDataDict.TryGetValue(row.resource_id, out var data))
        {
            _resourcesDataDict[row.resource_id] = data = new ResourceData(row, _resourceLoaders.GetValueOrDefault(row.loader_type) ?? new AddressableLoader());
        }

        return data;
    }
}
