namespace QuietPieces.Story;

/// <summary>Opens the scene page of a story that stands by itself, and shows it only when it is built.</summary>
public sealed class MainStoryLauncher : Component
{
    public const string EventSceneCameraActive = "Event_MiniGameCameraActive";

    /// <summary>Holds the scene page. It lies below the home until the story takes over.</summary>
    [Setting] public SceneObject? Game;

    protected override void OnFirstFrame()
    {
        if (LoadHelper.MainStoryResource is { } resource && resource.Ready()) ShowGamePage(resource);
        else MainStorySceneActions.BackToHomeSceneFromMainStory(BackToHomeSceneType.Default);
    }

    private void ShowGamePage(MainStoryResource resource)
    {
        // As before a puzzle: what the player comes from still shows, and keeps its pictures.
        SingletonObj.GetIns<QelDownloadManager>()?.IconManager.ClearCache();
        var pages = new List<ScenePage>();
        StoryUtils.Instantiate(StaticResourceLoader.Load<SceneObject>(MainStorySceneActions.MainStoryPrefabPath),
            Game)!.GetInChildren(pages);
        var page = pages[0];
        page.SetParams(resource);
        this.StartRoutine(ActivateWhenReady(page));
    }

    private IEnumerator<Wait?> ActivateWhenReady(ScenePage page)
    {
        yield return Wait.Until(() => page.IsReady);
        yield return null;
        MainStoryRepository.EventApi.Raise(EventSceneCameraActive);
    }
}
