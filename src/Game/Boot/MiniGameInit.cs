namespace QuietPieces.Game.Boot;

/// <summary>Connects the story with the game. Runs before anybody asks for My Puzzles, which must know what belongs to the story.</summary>
public static class MiniGameInit
{
    public static void Init()
    {
        MainStoryRepository.ConfigProvider = new ConfigProvider();
        MainStoryRepository.CoreProvider = new CoreProvider();
        MainStoryRepository.PrefsApi = new PrefsImp();
        MainStoryRepository.EventApi = new EventImp();
        MainStoryRepository.DataBaseApi = new DataBaseImp();
        MainStoryRepository.Logger = new Logger();
        MainStoryRepository.SceneBinder = new SceneBinder();
        if (MainStoryRepository.StorySceneCoreplaySwitch()) MainStoryRepository.ItemFixGame = new JigsawGame();
        MainStoryRepository.SceneFinishRewardAction = new SceneFinishRewardAction();
        MainStoryRepository.IsRGBackHomeShowSceneSwitch = false;
    }

    /// <summary>A notification about the story shows the scene that waits.</summary>
    public static void AddPicture(LocalPushInfo info)
    {
        if (DataManager.Instance.CheckAllSceneIsFinished() || DataManager.Instance.GetCurrentScene() is not { } scene) return;
        (info.PicUrl, info.PicPath) = (scene.Before.GetUrl(), scene.Before.Path);
    }
}
