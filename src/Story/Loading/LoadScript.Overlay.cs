namespace QuietPieces.Story;

// The overlay hides how a scene is made. Its own movement is as long as these steps; seconds count from its start.
public sealed partial class LoadScript
{
    private const float Covers = 1, SceneSeen = 1.2f, OverlayGone = 1.6f;

    private static bool MayPlayFirst => SceneSwitchHelper.IsPlay() && QelUtils.IsNetworkAvailable();

    private static string OverlayText => QelLanguage.GetTextWithId(130009, "loading...");

    /// <summary>Overlay, files, scene.</summary>
    private bool PlaySwitch2LoadRes2LoadScene(SceneData scene)
    {
        if (!MayPlayFirst) return false;
        MainStoryLog.Log("RGLoading>>> [PlaySwitch2LoadRes2LoadScene]");
        SceneSwitch.Instance.Create(new SceneSwitchHandle
        {
            sceneData = scene, desc = OverlayText,
            onStartCallback = () => Later.After(Covers, () =>
            {
                SceneSwitch.Instance.PauseAni();
                InitProgress();
                PreloadRes(scene, () =>
                {
                    _failedCallback?.Invoke();
                    SceneSwitch.Instance.ResumeAni();
                    CoroutineUtil.DispatchAfter(OverlayGone, SceneSwitch.Instance.OnEndAni);
                }, resource =>
                {
                    OnceSceneStands(() => Uncover(scene));
                    LoadScene(null, resource);
                });
            }),
        });
        return true;
    }

    /// <summary>Files, scene, overlay: the scene stands unseen until the overlay covers what lies before it.</summary>
    private bool LoadRes2LoadScene2PlaySwitch(SceneData scene)
    {
        if (!MayPlayFirst) return false;
        MainStoryLog.Log("RGLoading>>> [LoadRes2LoadScene2PlaySwitch]");
        var overlay = new SceneSwitchHandle
        {
            sceneData = scene, desc = OverlayText, isAutoClose = true,
            onStartCallback = () =>
            {
                Later.After(1.4f, () => PlayVideo(scene, null, null, loadScene: false, showMask: true));
                Later.After(0.5f, static () => MainStoryRepository.EventApi.Raise("SceneSwitchShowComplete"));
                CoroutineUtil.DispatchAfter(2.3f, SceneSwitchHelper.Finish);
            },
        };
        InitProgress();
        PreloadRes(scene, () => _failedCallback?.Invoke(),
            resource => LoadScene(null, resource, static () => false, static () => false, 0.5f, () =>
        {
            _finishedCallback?.Invoke();
            SceneSwitch.Instance.Create(overlay);
        }));
        return true;
    }

    /// <summary>The files are there. The overlay comes between, if there is one.</summary>
    private void PlaySceneSwitch(SceneData scene, MainStoryResource? preloaded, MainStoryResource resource)
    {
        MainStoryLog.Log("RGLoading>>> [PlaySceneSwitch]");
        if (!SceneSwitchHelper.IsPlay())
        {
            PlayVideo(scene, preloaded, resource, loadScene: true, showMask: false);
            return;
        }

        SceneSwitch.Instance.Create(new SceneSwitchHandle
        {
            sceneData = scene, desc = OverlayText,
            onStartCallback = () => Later.After(Covers, () =>
            {
                SceneSwitch.Instance.PauseAni();
                OnceSceneStands(() => Uncover(scene));
                LoadScene(preloaded, resource);
            }),
        });
    }

    private void Uncover(SceneData scene)
    {
        PlayVideo(scene, null, null, loadScene: false, showMask: true);
        SceneSwitch.Instance.ResumeAni();
        CoroutineUtil.DispatchAfter(SceneSeen, SceneSwitchHelper.Finish);
        CoroutineUtil.DispatchAfter(OverlayGone, SceneSwitch.Instance.OnEndAni);
    }
}
