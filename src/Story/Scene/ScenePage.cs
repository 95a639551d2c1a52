namespace QuietPieces.Story;

/// <summary>The page on which a scene is repaired.</summary>
public sealed partial class ScenePage : Component
{
    [Setting] private RawImage? _background;
    [Setting] private SceneObject? _backButton;

    /// <summary>It has taken a scene.</summary>
    public bool IsReady { get; private set; }

    public void SetParams(MainStoryResource? resource)
    {
        MgrInput.Get(_backButton!).onClick = static _ => MainStorySceneActions.BackToHomeSceneFromMainStory(BackToHomeSceneType.Default);
        try
        {
            if (resource is null) throw new InvalidOperationException("Scene data null");
            DataManager.Instance.OnSceneCreate(resource);
            IsReady = true;
            bool clean = resource.Input.Components.Find(static action => action.RepairAnimType == "house_renovation") is { IsFinish: true };
            _background!.Texture = resource.GetBgTexture(!clean);
            MainStoryRepository.EventApi.Raise(MainStoryEventConst.InSceneInitComplete);
        }
        catch (Exception e)
        {
            MainStoryLog.LogFatal("RG game init failed.", e);
            MainStorySceneActions.BackToHomeSceneFromMainStory(BackToHomeSceneType.Default);
        }
    }
}
