namespace QuietPieces.Story;

/// <summary>The bar of a page that waits for a scene.</summary>
public sealed class LoadProgressHandle
{
    public SceneObject? gameObject;
    public SizeDeltaProgress? progress;
    public RectTransform? target;
    public float maxSize;
    public Action? InitProgressAct;
    public Action? ResetProgressAct;
    public Action<float>? UpdateProgressAct;

    public LoadProgressHandle() { }

    public LoadProgressHandle(LoadProgressHandle handle)
    {
        (gameObject, progress, target) = (handle.gameObject, handle.progress, handle.target);
        maxSize = handle.maxSize;
        (InitProgressAct, ResetProgressAct, UpdateProgressAct) = (handle.InitProgressAct, handle.ResetProgressAct,
            handle.UpdateProgressAct);
    }

    public void InitProgress()
    {
        InitProgressAct?.Invoke();
        if (progress == null && gameObject != null) progress = StoryUtils.AddComponent<SizeDeltaProgress>(gameObject!);
        if (progress == null) return;
        if (progress!.target == null) (progress.target, progress.maxSize) = (target, maxSize > 0 ? maxSize : progress.maxSize);
        progress.SetValue(0, false);
        progress.Owner.Active = true;
    }

    public void ResetProgress()
    {
        ResetProgressAct?.Invoke();
        if (progress == null) return;
        progress!.SetValue(0, false);
        progress.Owner.Active = false;
    }

    public void UpdateProgress(float value, Action? completed, bool animate)
    {
        if (progress == null) completed?.Invoke();
        else progress!.SetValue(value, animate, completed, UpdateProgressAct);
    }
}

/// <summary>What a binder needs to know to show a scene.</summary>
public sealed class SceneLoadingHandle
{
    public float StartProgress;
    public float TargetProgress = 1;

    /// <summary>A value, what to do when the bar is there, and whether it moves.</summary>
    public Action<float, Action?, bool>? ProgressCallback;
    public Action? FinishedCallback;

    /// <summary>Seconds until what lies behind the scene is switched off.</summary>
    public float DisablePreviousSceneDelay;

    public SceneLoadingHandle() { }

    public SceneLoadingHandle(SceneLoadingHandle handle)
    {
        (StartProgress, TargetProgress, DisablePreviousSceneDelay) = (handle.StartProgress, handle.TargetProgress,
            handle.DisablePreviousSceneDelay);
        (ProgressCallback, FinishedCallback) = (handle.ProgressCallback, handle.FinishedCallback);
    }
}

/// <summary>What the scene page asks while it is being built.</summary>
public static class LoadHelper
{
    static LoadHelper() => Statics.OnReset(static () =>
    {
        SceneViewInitUseEnumerator = static () => false;
        SceneViewInitActive = static () => true;
        MainStoryResource = null;
    });

    /// <summary>Whether the build is spread over frames.</summary>
    public static Func<bool> SceneViewInitUseEnumerator { get; set; } = static () => false;

    /// <summary>Whether the scene can be seen from the start.</summary>
    public static Func<bool> SceneViewInitActive { get; set; } = static () => true;

    public static MainStoryResource? MainStoryResource { get; set; }

    public static void LoadScene(MainStoryResource resource, SceneLoadingHandle handle, Func<bool> useEnumerator, Func<bool> active)
    {
        (SceneViewInitUseEnumerator, SceneViewInitActive) = (useEnumerator, active);
        MainStoryResource = resource;
        MainStoryRepository.SceneBinder.LoadScene(handle);
    }
}
