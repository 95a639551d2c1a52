namespace QuietPieces.Story;

/// <summary>What one overlay shows, and who hears of its start and its end.</summary>
public sealed class SceneSwitchHandle
{
    public SceneObject? parent;
    public Action? onStartCallback;
    public Action? onFinishCallback;

    /// <summary>Null for the current one.</summary>
    public SceneData? sceneData;
    public string desc = "";
    public bool isAutoClose;

    public SceneSwitchHandle() { }

    public SceneSwitchHandle(SceneSwitchHandle handle)
    {
        (parent, sceneData, desc, isAutoClose) = (handle.parent, handle.sceneData, handle.desc, handle.isAutoClose);
        (onStartCallback, onFinishCallback) = (handle.onStartCallback, handle.onFinishCallback);
    }
}

/// <summary>A paper card with the scene's picture that covers the screen while home and scene change places.</summary>
public sealed partial class SceneSwitch
{
    private const string _prefabPath = "MainStory/Prefab/SceneSwitch/SceneSwitch";
    private const float ClosesItself = 2.5f;
    private const int Order = 80;
    private static SceneSwitch? instance;
    private SceneObject? _sceneSwitchGO;
    private SceneSwitchHandle _sceneSwitchHandle = new();
    private ClipPlayer? _animator;

    static SceneSwitch() => Statics.OnReset(static () => instance = null);

    public static SceneSwitch Instance => instance ??= new();

    public void Create(SceneSwitchHandle handle)
    {
        // One overlay at a time.
        if (_sceneSwitchGO != null) _sceneSwitchGO!.Destroy();
        _sceneSwitchHandle = handle;
        var overlay = _sceneSwitchGO = StoryLayers.Open(_prefabPath, handle.parent, Order);
        if (overlay.Find("Text")?.Get<Label>() is { } text) text.Text = handle.desc;
        if ((handle.sceneData ?? DataManager.Instance.GetCurrentScene()) is { } scene) Show(overlay, scene);
        _animator = overlay.Get<ClipPlayer>();
        _animator?.Play("SceneSwitch");
        handle.onStartCallback?.Invoke();
        if (handle.isAutoClose) Later.After(ClosesItself, OnEndAni, overlay);
    }

    public void PauseAni() => SetSpeed(0);

    public void ResumeAni() => SetSpeed(1);

    public void OnEndAni()
    {
        if (_animator != null) _animator!.Stop();
        _sceneSwitchHandle.onFinishCallback?.Invoke();
        Destroy();
    }

    public void SetParent(SceneObject? parent)
    {
        if (_sceneSwitchGO != null && parent != null) _sceneSwitchGO!.SetParent(parent);
    }

    public SceneListItemState GetCurState(SceneData? scene)
    {
        if (scene is null) return SceneListItemState.Lock;
        if (scene.Finished()) return scene.FreshUnlocked ? SceneListItemState.Unlocking : SceneListItemState.Finished;
        if (!scene.CheckUnlockConditionIsCompleted() || scene != DataManager.Instance.GetCurrentScene()) return SceneListItemState.Lock;
        return scene.FreshUnlocked ? SceneListItemState.Unlocking : SceneListItemState.Started;
    }

    public void Destroy()
    {
        if (_sceneSwitchGO != null) _sceneSwitchGO!.Destroy();
        _sceneSwitchGO = null;
        if (instance == this) instance = null;
    }

    private void SetSpeed(float speed)
    {
        if (_animator != null) _animator!.Speed = speed;
    }

    private void Show(SceneObject overlay, SceneData scene)
    {
        var state = GetCurState(scene);
        bool whole = state is SceneListItemState.Finished or SceneListItemState.Replay;
        var picture = whole ? scene.After : scene.Before;
        overlay.Find("imgStoryPaper/SceneDisplay/SceneImage/CacheImage")?.Get<CacheImage>()?.SetNewInfo(picture.GetUrl(), picture.Path);
        if (overlay.Find("imgStoryPaper/SceneDisplay/Description")?.Get<Label>() is not { } title) return;
        title.Text = QelLanguage.GetTextWithId(whole ? scene.SceneRawMeta.SceneCompleteDes : scene.SceneRawMeta.Title, "");
        bool isPale = state is SceneListItemState.Lock or SceneListItemState.Loading;
        title.Color = isPale ? UIColorHelper.DefaultBlackAlpha40 : UIColorHelper.BlackVnt2;
    }
}

/// <summary>Whether there is an overlay at all, and who waits for it.</summary>
public static class SceneSwitchHelper
{
    static SceneSwitchHelper() => Statics.OnReset(static () => OnSceneSwitchFinish = null);

    /// <summary>The scene page waits until the overlay has gone.</summary>
    public static Action? OnSceneSwitchFinish { get; set; }

    public static bool IsPlay() => QelXMaster.GameConfigBoolValue("story_transition_effect_switch");

    /// <summary>Tells the waiting caller, once.</summary>
    public static void Finish()
    {
        var waiting = OnSceneSwitchFinish;
        OnSceneSwitchFinish = null;
        waiting?.Invoke();
    }

    /// <summary>Into the story, whose objects replace the home's.</summary>
    public static void ChangeNode() => SceneSwitch.Instance.SetParent(StoryLayers.OfStory);

    public static void ChangeNodeArtScene() => SceneSwitch.Instance.SetParent(StoryLayers.OfHome);
}
