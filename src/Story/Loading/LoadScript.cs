namespace QuietPieces.Story;

public enum LoadScriptState
{
    None = 0,
    Loading = 1,
    Finish = 2,
}

/// <summary>
/// Takes a player from a click into a scene. The page that starts it carries one of these, with a bar if there is one.
/// The order of the steps depends on the overlay; without it the scene simply opens when it is ready.
/// </summary>
public sealed partial class LoadScript : Component
{
    private LoadScriptState _state;
    private LoadProgressHandle? _loadProgressHandle;
    private SceneData? _scene;
    private Action? _finishedCallback, _failedCallback;
    private double _startTime;

    public LoadScriptState State => _state;

    /// <summary>Only one load at a time. The power play shows the overlay first.</summary>
    public void StartLoading(
        SceneData? scene, Action? finishedCallback = null, Action? failedCallback = null, LoadProgressHandle? progressHandle = null,
        Action? refreshItemCallback = null, bool isPowerPlaySwitch = false)
    {
        MainStoryLog.Log($"RGLoading>>> [StartLoading] {_state} {isPowerPlaySwitch}");
        if (scene is null)
        {
            MainStoryLog.LogFatal("SceneData is null");
            return;
        }

        if (_state != LoadScriptState.None) return;
        refreshItemCallback?.Invoke();
        (_finishedCallback, _failedCallback) = (finishedCallback, failedCallback);
        (_state, _loadProgressHandle, _scene) = (LoadScriptState.Loading, progressHandle, scene);
        _startTime = Clock.Real;
        Load(scene, isPowerPlaySwitch).Forget();
    }

    public void Reset()
    {
        StopLoadingAndDecoding();
        ResetProgressHandle();
        _state = LoadScriptState.None;
    }

    /// <summary>What is being made ready is made ready all the same.</summary>
    public void StopLoadingAndDecoding()
    {
        if (_scene is not null) PreloadScene.Instance.StopLoadScene(_scene);
        _scene = null;
        if (_isCovered) Uncover();
        _isCovered = false;
    }

    public void ResetProgressHandle()
    {
        _loadProgressHandle?.ResetProgress();
        _loadProgressHandle = null;
    }

    public void InitProgress() => _loadProgressHandle?.InitProgress();

    public void BindLoadProgressHandle(LoadProgressHandle handle) => _loadProgressHandle = handle;

    public void ClearLoadProgressHandle() => _loadProgressHandle = null;

    public float GetCurProgress() => _loadProgressHandle?.progress is { } bar && bar != null ? bar.GetValue() : 0;

    public void UpdateProgressSize(float value, Action? completed, bool animate)
    {
        MainStoryLog.Log($"RGLoading>>> [Progress] {value}");
        if (_loadProgressHandle is { } handle) handle.UpdateProgress(value, completed, animate);
        else completed?.Invoke();
    }

    public void Clear()
    {
        (_loadProgressHandle, _scene) = (null, null);
        (_finishedCallback, _failedCallback) = (null, null);
    }

    protected override void OnDestroy()
    {
        MainStoryLog.Log($"RGLoading>>> [OnDestroy] Loading:{_state}");
        if (_state == LoadScriptState.Loading)
        {
            StopLoadingAndDecoding();
            ResetProgressHandle();
        }

        _state = LoadScriptState.None;
        Clear();
    }

    private Task Load(SceneData scene, bool coversFirst)
    {
        if (PreloadScene.Instance.GetScene(scene) is { } ready)
        {
            ResetProgressHandle();
            return PlaySceneSwitch(scene, ready, isReady: true);
        }

        // Whoever has no network hears so before anything covers the page.
        if (!SceneSwitchHelper.IsPlay() || !QelUtils.IsNetworkAvailable()) return LoadRes2PlaySwitch2LoadScene(scene);
        return coversFirst ? PlaySwitch2LoadRes2LoadScene(scene) : LoadRes2LoadScene2PlaySwitch(scene);
    }
}
