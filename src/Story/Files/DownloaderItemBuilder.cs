namespace QuietPieces.Story;

/// <summary>What has to be fetched before a scene opens: one item for each file that isn't here yet.</summary>
public static class DownloaderItemBuilder
{
    public const string DownLoadSuccessCallback = "MainStory_DownloaderItemBuilder_DownLoadSuccessCallback";

    public static List<DownloadItem> BuildItems(SceneData sceneData)
    {
        var items = new List<DownloadItem>();
        void Add(DownloadItem? item)
        {
            if (item is not null) items.Add(item);
        }

        Add(BuildAbDownloadItem(sceneData.Ab.GetUrl(), sceneData.Ab.Path, true, null));
        Add(BuildAbDownloadItem(sceneData.AbPrefab.GetUrl(), sceneData.AbPrefab.Path, true, null));
        Add(BuildJsonDownloadItem(sceneData.Json.GetUrl(), sceneData.Json.Path));
        Add(BuildFinishImageDownloadItem(sceneData.After.GetUrl(), sceneData.After.Path));
        Add(BuildFinishImageDownloadItem(sceneData.Complete.GetUrl(), sceneData.Complete.Path));
        if (MainStoryRepository.IsRGShowVideoOpen())
        {
            Add(BuildSceneStartVideo(sceneData.Video.GetUrl(), sceneData.Video.Path, false, () => MakePlayable(sceneData)));
        }

        if (MainStoryRepository.IsShowDialog())
        {
            foreach (var avatar in DataManager.Instance.GetRequestAvatar(sceneData, false) ?? [])
            {
                Add(BuildAvatarsImageDownloadItem(avatar.GetUrl(), avatar.Path));
            }
        }

        items.AddRange(MainStoryRepository.ItemFixGame?.GetExtraDownloadItems(sceneData) ?? []);
        return items;
    }

    /// <summary>The icon on the home. Null when it is here; else the caller starts the download.</summary>
    public static GroupFileDownloader? BuildEntranceItems(SceneData sceneData)
    {
        var icon = BuildAbDownloadItem(sceneData.SmallIcon.GetUrl(), sceneData.SmallIcon.Path, true,
            static () => MainStoryRepository.EventApi.Raise(DownLoadSuccessCallback));
        if (icon is null) return null;
        var group = new GroupFileDownloader(null, null, null);
        group.AddItem(icon);
        return group;
    }

    public static DownloadItem? BuildAbDownloadItem(string url, string path, bool required, Action? success) =>
        Build("rescue_game_ab", "ab", url, path, 3000, required, success);

    public static DownloadItem? BuildJsonDownloadItem(string url, string path) => Build("rescue_game_json", "json", url, path, 20, true);

    public static DownloadItem? BuildFinishImageDownloadItem(string url, string path) =>
        Build("rescue_game_FinishImage", "FinishImage", url, path, 300, true);

    public static DownloadItem? BuildSceneStartVideo(string url, string path, bool required, Action? success) =>
        File.Exists(SceneVideo.PlayablePath(path)) ? null : Build("rescue_game_video", "video", url, path, 15000, required, success);

    public static DownloadItem? BuildAvatarsImageDownloadItem(string url, string path) =>
        Build("rescue_game_AvatarsImage", "AvatarsImage", url, path, 300, false,
        failed: message => MainStoryLog.LogFatal($"-->> rescue_game AvatarsImage download fail, msg : {message}, url : {url}"));

    private static DownloadItem? Build(string tag, string name, string url, string path, long weight, bool required, Action? success = null,
        Action<string>? failed = null)
    {
        if (File.Exists(path)) return null;
        void Succeeded()
        {
            success?.Invoke();
            MainStoryLog.Log($"-->> rescue_game {name} download success");
        }

        failed ??= message => MainStoryLog.Log($"-->> rescue_game {name} download fail, {message}");
        return new DownloadItem(tag, new FileDownloader(url, path, 0, 0, Succeeded, failed, null), weight, required);
    }

    private static void MakePlayable(SceneData sceneData)
    {
        try
        {
            DataManager.Instance.DoDecodeVideo(sceneData.Video.Path);
        }
        catch (Exception e)
        {
            MainStoryLog.LogFatal($"DecodeRgVideo error: {e.Message}  SceneID: {sceneData.Id}, Path {sceneData.Video.Path}", e);
        }
    }
}
