namespace QuietPieces.Story;

/// <summary>How a scene comes before the player, and goes.</summary>
public interface IMainSceneBinder
{
    void Display(MainStoryResource? mainStoryResource, Action? complete);

    void Close(BackToHomeSceneType type, Action? complete);

    SceneObject? InstantiateItem(SceneObject? template, SceneObject? parent);

    void LoadScene(SceneLoadingHandle loadingHandle);
}

/// <summary>Shows the story in place of everything else. A game with pages has a binder of its own.</summary>
public sealed class DefaultMainSceneBinder : IMainSceneBinder
{
    public void Display(MainStoryResource? mainStoryResource, Action? complete) { }

    public void Close(BackToHomeSceneType type, Action? complete) => MainStorySceneActions.BackAndUnloadScene(type);

    public SceneObject? InstantiateItem(SceneObject? template, SceneObject? parent) =>
        CanvasController.InstantiateGameObject(template, parent);

    public void LoadScene(SceneLoadingHandle loadingHandle) => MainStorySceneActions.LoadSceneNew(loadingHandle);
}
