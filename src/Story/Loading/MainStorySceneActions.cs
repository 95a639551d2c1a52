namespace QuietPieces.Story;

/// <summary>Why a scene is left.</summary>
public enum BackToHomeSceneType
{
    Default = 0,
    Continue = 1,
    Finish = 2,
    Replay = 3,
}

/// <summary>Into a scene and back home, on a page of the game or in place of all of them.</summary>
public static partial class MainStorySceneActions
{
    public const string MainStorySceneName = "MainStory", MainStoryPrefabPath = "MainStory/Prefab/UIStoryRoot";
    private const float NearlyThere = 0.98f, AfterTheBar = 0.1f, OverlayCovers = 1.6f;

    /// <summary>Kept until nothing shows its pictures any more.</summary>
    private static SceneData? _backToHomeSceneData;

    static MainStorySceneActions() => Statics.OnReset(static () => _backToHomeSceneData = null);

    /// <summary>On a page.</summary>
    public static void LoadSceneReuse(SceneLoadingHandle handle, IMainSceneBinder binder)
    {
        var completed = handle.FinishedCallback;
        if (handle.ProgressCallback is { } progress)
        {
            progress(NearlyThere, null, true);
            completed = () => progress(1, () => Later.After(AfterTheBar, () => handle.FinishedCallback?.Invoke()), false);
        }

        MainStoryLog.Log("RGLoading>>> Display");
        binder.Display(LoadHelper.MainStoryResource, completed);
    }

    public static void BackToHomeSceneFromMainStory(BackToHomeSceneType type)
    {
        _backToHomeSceneData = DataManager.Instance.GetCurrentScene();
        MainStoryRepository.EventApi.Raise(MainStoryEventConst.InMainStoryRemoveBackPress);
        if (type == BackToHomeSceneType.Finish) ServerLog.Log(ServerLog.ES, "story_scene_complete_great", null);
        if (!SceneSwitchHelper.IsPlay() || !MainStoryRepository.IsRGBackHomeShowSceneSwitch)
        {
            Close(type);
            return;
        }

        SceneSwitch.Instance.Create(new SceneSwitchHandle
        {
            desc = QelLanguage.GetTextWithId(130010, "Loading..."), isAutoClose = true,
            onStartCallback = () => Later.After(OverlayCovers, () => Close(type)),
        });
        MainStoryRepository.CoreProvider.StopAllSound();
    }

    /// <summary>The page has ended without the way back: a link led elsewhere, for instance. What the way back does is due all the same.</summary>
    public static void OnPageGone()
    {
        _backToHomeSceneData = DataManager.Instance.GetCurrentScene();
        MainStoryRepository.EventApi.Raise(MainStoryEventConst.InMainStoryRemoveBackPress);
        TellClosed(BackToHomeSceneType.Default, hasThanked: false);
        ReleaseLeftScene();
    }

    private static void Close(BackToHomeSceneType type)
    {
        MainStoryRepository.SceneBinder.Close(type, ReleaseLeftScene);
        TellClosed(type, hasThanked: true);
    }

    private static void TellClosed(BackToHomeSceneType type, bool hasThanked)
    {
        DataManager.Instance.OnSceneClose(hasThanked);
        MainStoryRepository.EventApi.Raise(MainStoryEventConst.ESceneClosed, type);
        MainStoryRepository.CoreProvider.ToggleBgm(true);
    }

    private static void ReleaseLeftScene()
    {
        if (_backToHomeSceneData is not { } scene) return;
        _backToHomeSceneData = null;
        DataManager.Instance.ReleaseResourceSafe(scene);
    }
}
