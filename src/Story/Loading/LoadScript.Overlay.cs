namespace QuietPieces.Story;

// The overlay hides how a scene is made. Its own movement is as long as these steps; seconds count from its start.
public sealed partial class LoadScript
{
    private const float Covers = 1, SceneSeen = 1.2f, OverlayGone = 1.6f;

    private static bool MayPlayFirst => SceneSwitchHelper.IsPlay() && QelUtils.IsNetworkAvailable();

    private static string OverlayText => QelLanguage.GetTextWithId(130009, "Loading");

    /// <summary>Overlay, files, scene.</summary>
    private bool PlaySwitch2LoadRes2LoadScene(SceneData scene)
    {
        if (!MayPlayFirst) return false;
        MainStoryLog.Log("RGLoading>>> [PlaySwitch2LoadRes2LoadScene]");
        Cover(scene, () =>
        {
            InitProgress();
            PreloadRes(scene, () =>
            {
                _failedCallback?.Invoke();
                Uncover();
            }, resource => LoadCovered(scene, null, resource));
        });
        return true;
    }

    /// <summary>Files, scene, overlay: the scene stands unseen until the overlay covers what lies before it.</summary>
    private bool LoadRes2LoadScene2PlaySwitch(SceneData scene)
    {
        if (!MayPlayFirst) return false;
        MainStoryLog.Log("RGLoading>>> [LoadRes2LoadScene2PlaySwitch]");
        InitProgress();
        PreloadRes(scene, () => _failedCallback?.Invoke(), resource => LoadScene(null, resource, static () => false, static () => false, 0.5f, () =>
        {
            _finishedCallback?.Invoke();
            ShowBehindOverlay(scene);
        }));
        return true;
    }

    /// <summary>Files, overlay, scene. Without an overlay the scene comes at once.</summary>
    private void PlaySceneSwitch(SceneData scene, MainStoryResource? preloaded, MainStoryResource resource)
    {
        MainStoryLog.Log("RGLoading>>> [PlaySceneSwitch]");
        if (SceneSwitchHelper.IsPlay()) Cover(scene, () => LoadCovered(scene, preloaded, resource));
        else PlayVideo(scene, preloaded, resource, loadScene: true, showMask: false);
    }

    /// <summary>The overlay stays until somebody uncovers.</summary>
    private static void Cover(SceneData scene, Action covered) => SceneSwitch.Instance.Create(new SceneSwitchHandle
    {
        sceneData = scene, desc = OverlayText,
        onStartCallback = () => Later.After(Covers, () =>
        {
            SceneSwitch.Instance.PauseAni();
            covered();
        }),
    });

    private static void Uncover()
    {
        SceneSwitch.Instance.ResumeAni();
        CoroutineUtil.DispatchAfter(OverlayGone, SceneSwitch.Instance.OnEndAni);
    }

    private void LoadCovered(SceneData scene, MainStoryResource? preloaded, MainStoryResource resource)
    {
        OnceSceneStands(() =>
        {
            PlayVideo(scene, null, null, loadScene: false, showMask: true);
            CoroutineUtil.DispatchAfter(SceneSeen, SceneSwitchHelper.Finish);
            Uncover();
        });
        LoadScene(preloaded, resource);
    }

    /// <summary>The scene stands already. It is shown while the overlay covers it, which then goes by itself.</summary>
    private void ShowBehindOverlay(SceneData scene) => SceneSwitch.Instance.Create(new SceneSwitchHandle
    {
        sceneData = scene, desc = OverlayText, isAutoClose = true,
        onStartCallback = () =>
        {
            Later.After(0.5f, static () => MainStoryRepository.EventApi.Raise("SceneSwitchShowComplete"));
            Later.After(1.4f, () => PlayVideo(scene, null, null, loadScene: false, showMask: true));
            CoroutineUtil.DispatchAfter(2.3f, SceneSwitchHelper.Finish);
        },
    });
}
