namespace QuietPieces.Story;

public enum PreloadSceneState
{
    Idle = 0,
    Download = 1,
    Decode = 2,
    Loading = 3,
    Finished = 4,
}

/// <summary>How far a scene is on its way to be shown, and who wants to know.</summary>
public sealed class PreloadSceneData
{
    public MainStoryResource? resource;
    public PreloadSceneState state;
    internal GroupDecoder? groupDecoder;
    public GroupFileDownloader? groupFileDownloader;

    /// <summary>Up to 0.9 while the work runs.</summary>
    public float progress;
    public Action<int, MainStoryResource?>? finishedCallback;
    public Action? failedCallback;
    public Action<float>? progressCallback;
    public List<DownloadItem>? downloadItems;

    public void ForgetCaller() => (finishedCallback, failedCallback, progressCallback) = (null, null, null);
}

/// <summary>
/// Fetches and decodes scenes, each once, and keeps what is ready. A caller who asks while the work runs takes the place of the one who asked
/// before.
/// </summary>
public sealed class PreloadScene : Singleton<PreloadScene>
{
    public const float DownloadPercent = 0.8f, DecoderPercent = 0.9f;

    public Dictionary<int, PreloadSceneData> MainStoryResourceData { get; } = [];

    public static bool CheckConfigOnOff() => QelXMaster.GameConfigBoolValue("story_res_preload_switch", true);

    public static bool IsDownload(IEnumerable<DownloadItem> items) => items.Any(static item => item.Required);

    /// <summary>Only what comes from a server needs the network, and only a player who waits hears of it.</summary>
    public static bool IsNetwork(IEnumerable<DownloadItem> items, bool tells)
    {
        if (!items.Any(static item => item.Required && !FileAddress.IsFile(item.Url ?? "")) || QelUtils.IsNetworkAvailable()) return true;
        if (tells) MainStoryRepository.CoreProvider.PromptNoNetwork();
        return false;
    }

    public void LoadScene(SceneData scene, Action<float>? progressCallback, Action? failedCallback,
        Action<int, MainStoryResource?>? finishCallback)
    {
        var data = GetData(scene.Id);
        if (GetResource(scene.Id) is { } ready)
        {
            finishCallback?.Invoke(0, ready);
            return;
        }

        (data.progressCallback, data.failedCallback, data.finishedCallback) = (progressCallback, failedCallback, finishCallback);
        if (IsPreloadingScene(scene.Id)) return;
        data.state = PreloadSceneState.Loading;
        var items = data.downloadItems = GetDownloadItems(scene);
        data.progress = IsDownload(items) ? DownloadPercent : 0;
        if (!IsNetwork(items, tells: failedCallback is not null))
        {
            Fail(scene.Id, data);
        }
        else if (items.Count == 0)
        {
            Decode(scene, data);
        }
        else
        {
            Download(scene, data);
        }
    }

    public void PreloadCurScene()
    {
        MainStoryLog.Log("RGLoading>>> PreloadCurScene");
        if (!CheckConfigOnOff() || DataManager.Instance.GetCurrentScene() is not { } scene) return;
        if (!IsCacheResource(scene.Id) && !IsPreloadingScene(scene.Id)) LoadScene(scene, null, null, null);
    }

    public MainStoryResource? GetScene(SceneData scene) => GetResource(scene.Id);

    public MainStoryResource? GetResource(int id) =>
        MainStoryResourceData.GetValueOrDefault(id)?.resource is { } resource && resource.Ready() ? resource : null;

    public bool IsCacheResource(int id) => GetResource(id) is not null;

    public void CacheResource(int id, MainStoryResource resource)
    {
        if (IsCacheResource(id) || !resource.Ready()) return;
        var data = GetData(id);
        (data.resource, data.state) = (resource, PreloadSceneState.Finished);
    }

    public void UnloadScene(SceneData scene) => ReleaseResource(scene.Id);

    public void ReleaseResource(int id)
    {
        // The page may have released it before.
        if (MainStoryResourceData.GetValueOrDefault(id)?.resource is not { } resource) return;
        resource.Release();
        MainStoryResourceData.Remove(id);
    }

    public PreloadSceneState GetState(int id) => MainStoryResourceData.GetValueOrDefault(id)?.state ?? PreloadSceneState.Idle;

    public bool IsPreloadingScene(int id)
    {
        var state = GetState(id);
        bool runs = state is PreloadSceneState.Download or PreloadSceneState.Decode or PreloadSceneState.Loading;
        MainStoryLog.Log($"RGLoading>>> IsPreloadingScene {id} {runs} {state}");
        return runs;
    }

    public bool ContainsData(int id) => MainStoryResourceData.ContainsKey(id);

    public PreloadSceneData GetData(int id)
    {
        if (!MainStoryResourceData.TryGetValue(id, out var data)) MainStoryResourceData[id] = data = new PreloadSceneData();
        return data;
    }

    public List<DownloadItem> GetDownloadItems(SceneData scene) => DownloaderItemBuilder.BuildItems(scene);

    /// <summary>The work goes on, and its result is kept.</summary>
    public void StopLoadScene(SceneData scene) => MainStoryResourceData.GetValueOrDefault(scene.Id)?.ForgetCaller();

    public void StopDownload(int id)
    {
        if (!MainStoryResourceData.TryGetValue(id, out var data)) return;
        data.groupFileDownloader?.DestroyDownloadManager();
        data.groupFileDownloader = null;
    }

    public void StopDecode(int id)
    {
        if (!MainStoryResourceData.TryGetValue(id, out var data)) return;
        data.groupDecoder?.Cancel();
        data.groupDecoder = null;
    }

    public void ReleaseAll()
    {
        MainStoryLog.Log($"RGLoading>>> ReleaseAll {MainStoryResourceData.Count}");
        foreach (var (id, data) in MainStoryResourceData)
        {
            StopDownload(id);
            StopDecode(id);
            data.resource?.Release();
        }

        MainStoryResourceData.Clear();
    }

    private void Download(SceneData scene, PreloadSceneData data)
    {
        data.state = PreloadSceneState.Download;
        var group = data.groupFileDownloader = new GroupFileDownloader(
            success: () =>
            {
                MainStoryLog.Log("RGLoading>>> [Download] Over");
                data.progress = DownloadPercent;
                Decode(scene, data);
            },
            failed: message =>
            {
                // Work in the background stays quiet.
                if (data.failedCallback is not null)
                {
                    MainStoryRepository.CoreProvider.PromptFileFailed(message,
                        scene.Id.ToString(System.Globalization.CultureInfo.InvariantCulture));
                }

                Fail(scene.Id, data);
            },
            progress: percentage =>
            {
                data.progress = percentage * DownloadPercent * 0.01f;
                data.progressCallback?.Invoke(data.progress);
            });
        foreach (var item in data.downloadItems!) group.AddItem(item);
        group.StartDownload();
    }

    private void Decode(SceneData scene, PreloadSceneData data)
    {
        data.state = PreloadSceneState.Decode;
        float start = data.progress;
        var decoder = data.groupDecoder = new GroupDecoder(scene);
        decoder.ProgressCallback = fraction =>
        {
            data.progress = start + (DecoderPercent - start) * fraction;
            data.progressCallback?.Invoke(data.progress);
        };
        decoder.FinishCallback += (code, result) =>
        {
            MainStoryLog.Log($"RGLoading>>> [Decode] Over result{code}");
            if (code != 0 || result is not MainStoryResource resource || !resource.Ready())
            {
                if (data.failedCallback is not null) DataManager.Instance.TellNotReady();
                Fail(scene.Id, data);
                return;
            }

            var finished = data.finishedCallback;
            OnFinish(scene.Id);
            CacheResource(scene.Id, resource);
            finished?.Invoke(code, resource);
        };
        decoder.Start();
    }

    private void OnFinish(int id)
    {
        if (!MainStoryResourceData.TryGetValue(id, out var data)) return;
        (data.groupDecoder, data.groupFileDownloader, data.downloadItems) = (null, null, null);
        data.state = PreloadSceneState.Finished;
        data.ForgetCaller();
    }

    /// <summary>Whoever hears of it may begin again at once.</summary>
    private void Fail(int id, PreloadSceneData data)
    {
        var failed = data.failedCallback;
        OnFailed(id);
        failed?.Invoke();
    }

    private void OnFailed(int id)
    {
        if (!MainStoryResourceData.TryGetValue(id, out var data)) return;
        StopDecode(id);
        StopDownload(id);
        data.resource?.Release();
        (data.downloadItems, data.resource, data.progress) = (null, null, 0);
        data.state = PreloadSceneState.Idle;
        data.ForgetCaller();
    }
}
