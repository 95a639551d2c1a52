namespace QuietPieces.Story;

// Files of scenes that come soon, and of scenes that lie behind the player.
public sealed partial class DataManager
{
    public void PreloadEntrance()
    {
        if (GetSceneMetaBySceneID(DefaultSceneID) is { } first && !File.Exists(first.SmallIcon.Path)) FetchIcon(first);
        FetchIcon(_currentSceneData);
        FetchIcon(Neighbour(1));
    }

    public void PreloadCurScene() => PreloadScene.Instance.PreloadCurScene();

    public void PredownloadNextScene() => PredownloadScene.DownloadNextScene();

    /// <summary>The pictures of the finished scene stay: the list of scenes shows them.</summary>
    public void ClearPreviousScene()
    {
        if (Neighbour(-1) is not { } scene) return;
        FileRequest[] requests = [scene.SmallIcon, scene.Ab, scene.AbPrefab, scene.Json, scene.Before, scene.Video];
        List<string> files = [.. requests.Select(static file => file.Path)];
        files.Add(SceneVideo.PlayablePath(scene.Video.Path));
        files.RemoveAll(static path => !File.Exists(path));
        AddAvatarsToDeleteList(scene, ref files!);
        FileDelete.Instance.AddFiles(files, FileDeleteLevel.Normal);
    }

    public void AddAvatarsToDeleteList(SceneData? scene, ref List<string>? deleteList)
    {
        deleteList ??= [];
        if (!MainStoryRepository.IsShowDialog() || scene is null) return;
        foreach (var avatar in GetRequestAvatar(scene, true) ?? [])
        {
            MainStoryLog.Log("AddToAvatarsDeleteList avatar is :" + avatar.Path);
            if (!File.Exists(avatar.Path) || deleteList.Contains(avatar.Path)) continue;
            MainStoryLog.Log("AddToAvatarsDeleteList avatar:" + avatar.Path);
            deleteList.Add(avatar.Path);
        }
    }

    public void UnloadPreviousScene()
    {
        if (Neighbour(-1) is { } scene) PreloadScene.Instance.UnloadScene(scene);
    }

    /// <summary>Once the page is gone. What is kept ready for the next visit stays.</summary>
    public void ReleaseResourceSafe(SceneData? scene)
    {
        scene ??= _currentSceneData;
        if (!PreloadScene.CheckConfigOnOff())
        {
            ReleaseResource();
            if (scene is not null) PreloadScene.Instance.UnloadScene(scene);
            return;
        }

        if (scene is not null && scene.Finished())
        {
            ReleaseResource();
            PreloadScene.Instance.UnloadScene(scene);
        }
        else
        {
            PreloadCurScene();
        }

        UnloadPreviousScene();
    }

    public bool IsCurrentSceneNeedShowVideo() =>
        _currentSceneData is { } scene
        && MainStoryRepository.PrefsApi.GetInt($"RGVideo_{scene.Id}", 1) == 1
        && (File.Exists(scene.Video.Path) || File.Exists(SceneVideo.PlayablePath(scene.Video.Path)))
        && MainStoryRepository.IsRGShowVideoOpen();

    public void DoDecodeVideo()
    {
        if (_currentSceneData is { } scene) DoDecodeVideo(scene.Video.Path);
    }

    public void DoDecodeVideo(string path)
    {
        if (!File.Exists(SceneVideo.PlayablePath(path))) SceneVideo.Convert(path);
    }

    private static void FetchIcon(SceneData? scene)
    {
        if (scene is not null) DownloaderItemBuilder.BuildEntranceItems(scene)?.StartDownload();
    }
}
