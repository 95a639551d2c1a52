namespace QuietPieces.Story;

// Which scene comes when. Players finish one after another, so the play order is the configured one unless they go back.
public sealed partial class DataManager
{
    public void InitScene()
    {
        if (FindCurrentSceneData() is not { } scene) return;
        SetCurrentScene(scene);
        _recentlyUnlockedSceneData = scene;
    }

    /// <summary>The one whose thanks nobody has heard yet, else the first with something to do, else the last. Null only without any scene.</summary>
    public SceneData? FindCurrentSceneData() =>
        SceneMetas.Find(static scene => scene.OwesThanks) ?? SceneMetas.Find(static scene => !scene.Finished()) ?? SceneMetas.LastOrDefault();

    /// <summary>Finished scenes, then begun ones, then the rest, each group in its order.</summary>
    public void RefreshSceneOrder()
    {
        SceneMetas = [.. SceneMetas.OrderBy(static scene => scene.Finished() ? 0 : scene.IsFresh() ? 2 : 1)];
        foreach (var scene in SceneMetas) MainStoryLog.Log($"【InitScene】{scene}");
    }

    public SceneData? GetCurrentScene() => _currentSceneData;

    public void SetCurrentScene(SceneData? scene)
    {
        _currentSceneData = scene;
        MainStoryRepository.ItemFixGame?.SetCurScene(scene);
    }

    public void SetCurrentRecentlyScene(SceneData? scene) => _recentlyUnlockedSceneData = scene;

    public SceneData? GetGetRecentlyUnlockedScene() => _recentlyUnlockedSceneData;

    public int GetRecentlyUnlockedSceneID() => _recentlyUnlockedSceneData?.Id ?? -1;

    public SceneData? GetSceneMetaBySceneID(int sceneID) => SceneMetas.Find(scene => scene.Id == sceneID);

    public SceneData GetMainStory(int index) => SceneMetas[index];

    /// <summary>From 1; 0 for none.</summary>
    public int GetCurrentSceneDataIndex() => GetSceneDataIndex(_currentSceneData);

    public int GetSceneDataIndex(SceneData? scene) => scene is null ? 0 : SceneMetas.IndexOf(scene) + 1;

    public bool CheckAllSceneIsFinished() => SceneMetas.TrueForAll(static scene => scene.Finished());

    public bool GetIsHaveReplyGame() => MainStoryRepository.ConfigProvider.ClientGameConfigBoolValue("story_scene_replay_switch", true);

    /// <summary>A finished scene makes way for the next one, unless its page was closed before its thanks.</summary>
    public void OnSceneClose(bool hasThanked = true)
    {
        if (_currentSceneData is { } closed && closed.Finished())
        {
            if (hasThanked) closed.SaveProgressStatus();
            var next = FindCurrentSceneData();
            SetCurrentScene(next);
            if (next != _recentlyUnlockedSceneData && next is not null)
            {
                if (_recentlyUnlockedSceneData is { } old) old.FreshUnlocked = false;
                next.FreshUnlocked = true;
                _recentlyUnlockedSceneData = next;
            }
        }
        else
        {
            PreloadCurScene();
        }

        MainStoryRepository.ItemFixGame?.SceneClose(_currentSceneData);
    }

    private SceneData? Neighbour(int distance)
    {
        int place = GetCurrentSceneDataIndex();
        return place == 0 ? null : SceneMetas.ElementAtOrDefault(place - 1 + distance);
    }
}
