namespace QuietPieces.Story;

// The three ways into a scene, and the steps that they share. Whoever awaits a step goes on in the frame in which it is done.
public sealed partial class LoadScript
{
    /// <summary>The overlay's own movement is as long as these steps; seconds count from its start.</summary>
    private const float Covers = 1, SceneSeen = 1.2f, OverlayGone = 1.6f;

    /// <summary>The overlay waits for the files. Whoever gives up the load has to lift it: nobody else would.</summary>
    private bool _isCovered;

    private static string OverlayText => QelLanguage.GetTextWithId(130009, "Loading");

    /// <summary>Overlay, files, scene.</summary>
    private async Task PlaySwitch2LoadRes2LoadScene(SceneData scene)
    {
        MainStoryLog.Log("RGLoading>>> [PlaySwitch2LoadRes2LoadScene]");
        if (!await Cover(scene)) return;
        InitProgress();
        _isCovered = true;
        var resource = await PreloadRes(scene);
        _isCovered = false;
        if (resource is null) Uncover();
        else await LoadCovered(scene, resource, isReady: false);
    }

    /// <summary>Files, scene, overlay: the scene stands unseen until the overlay covers what lies before it.</summary>
    private async Task LoadRes2LoadScene2PlaySwitch(SceneData scene)
    {
        MainStoryLog.Log("RGLoading>>> [LoadRes2LoadScene2PlaySwitch]");
        InitProgress();
        if (await PreloadRes(scene) is not { } resource) return;
        await LoadScene(resource, isReady: false, isUnseen: true);
        ShowBehindOverlay(scene);
    }

    /// <summary>Files, overlay, scene.</summary>
    private async Task LoadRes2PlaySwitch2LoadScene(SceneData scene)
    {
        MainStoryLog.Log("RGLoading>>> [LoadRes2PlaySwitch2LoadScene]");
        InitProgress();
        if (await PreloadRes(scene) is { } resource) await PlaySceneSwitch(scene, resource, isReady: false);
    }

    /// <summary>Overlay, scene. Without an overlay the scene comes at once.</summary>
    private async Task PlaySceneSwitch(SceneData scene, MainStoryResource resource, bool isReady)
    {
        MainStoryLog.Log("RGLoading>>> [PlaySceneSwitch]");
        if (SceneSwitchHelper.IsPlay())
        {
            if (await Cover(scene)) await LoadCovered(scene, resource, isReady);
        }
        else
        {
            await PlayVideo(scene, () => LoadScene(resource, isReady));
        }
    }

    /// <summary>The overlay goes once the scene stands behind it, or the home again.</summary>
    private async Task LoadCovered(SceneData scene, MainStoryResource resource, bool isReady)
    {
        if (await SceneStands(() => LoadScene(resource, isReady)))
        {
            PlayVideo(scene, null).Forget();
            CoroutineUtil.DispatchAfter(SceneSeen, SceneSwitchHelper.Finish);
        }

        Uncover();
    }

    /// <summary>The overlay stays until somebody uncovers. False: the load was given up meanwhile, and it goes by itself.</summary>
    private async Task<bool> Cover(SceneData scene)
    {
        SceneSwitch.Instance.Create(new SceneSwitchHandle { sceneData = scene, desc = OverlayText });
        await Wait.Seconds(Covers);
        bool isWanted = _scene == scene;
        if (isWanted) SceneSwitch.Instance.PauseAni();
        else Uncover();
        return isWanted;
    }

    private static void Uncover()
    {
        SceneSwitch.Instance.ResumeAni();
        CoroutineUtil.DispatchAfter(OverlayGone, SceneSwitch.Instance.OnEndAni);
    }

    /// <summary>It is shown while the overlay covers it, which then goes by itself.</summary>
    private static void ShowBehindOverlay(SceneData scene)
    {
        SceneSwitch.Instance.Create(new SceneSwitchHandle { sceneData = scene, desc = OverlayText, isAutoClose = true });
        Later.After(0.5f, static () => MainStoryRepository.EventApi.Raise("SceneSwitchShowComplete"));
        Later.After(1.4f, () => PlayVideo(scene, null).Forget());
        CoroutineUtil.DispatchAfter(2.3f, SceneSwitchHelper.Finish);
    }

    /// <summary>Null where the scene can't be had now; whoever asked for it has heard so. It never ends for those who have given up.</summary>
    private Task<MainStoryResource?> PreloadRes(SceneData scene)
    {
        var loaded = new TaskCompletionSource<MainStoryResource?>();
        PreloadScene.Instance.LoadScene(scene, progress => UpdateProgressSize(progress, null, true), () =>
        {
            MainStoryLog.Log("RGLoading>>> Scene Resource Not Ready");
            // The listener may want to begin again at once.
            var handle = _loadProgressHandle;
            _state = LoadScriptState.None;
            _failedCallback?.Invoke();
            handle?.ResetProgress();
            loaded.SetResult(null);
        }, (_, resource) => loaded.SetResult(resource));
        return loaded.Task;
    }

    /// <summary>Until its page has come, and the bar is full.</summary>
    /// <param name="isReady">It was there before the click: no bar has to tell of it.</param>
    private Task LoadScene(MainStoryResource resource, bool isReady, bool isUnseen = false)
    {
        MainStoryLog.Log($"RGLoading>>> [LoadScene] {_state}");
        var opened = new TaskCompletionSource();
        var handle = new SceneLoadingHandle
        {
            StartProgress = GetCurProgress(), ProgressCallback = isReady ? null : UpdateProgressSize, DisablePreviousSceneDelay = isUnseen ? 0.5f : 0,
            FinishedCallback = () =>
            {
                MainStoryLog.Log("RGLoading>>> [LoadHelper.LoadScene FinishedCallback] ");
                _finishedCallback?.Invoke();
                ResetProgressHandle();
                _state = LoadScriptState.Finish;
                QelDevLog.Log("enter_scene_duration", QelDevLog.Domain.Default, ((int)((Clock.Real - _startTime) * 1000))
                    .ToString(System.Globalization.CultureInfo.InvariantCulture));
                opened.SetResult();
            },
        };
        if (isReady) ResetProgressHandle();
        MainStoryLog.Log("RGLoading>>> [LoadHelper.LoadScene] ");
        LoadHelper.LoadScene(resource, handle, isUnseen ? static () => false : SceneSwitchHelper.IsPlay, () => !isUnseen);
        return opened.Task;
    }

    /// <summary>False: its page has gone before. It couldn't be built, or a link led elsewhere.</summary>
    private static Task<bool> SceneStands(Action load)
    {
        var events = MainStoryRepository.EventApi;
        var stands = new TaskCompletionSource<bool>();
        events.Subscribe(MainStoryEventConst.InSceneInitComplete, Stands);
        events.Subscribe(MainStoryEventConst.InMainStoryRemoveBackPress, Goes);
        load();
        return stands.Task;

        void Stands() => End(true);
        void Goes() => End(false);

        void End(bool isThere)
        {
            events.UnSubscribe(MainStoryEventConst.InSceneInitComplete, Stands);
            events.UnSubscribe(MainStoryEventConst.InMainStoryRemoveBackPress, Goes);
            stands.SetResult(isThere);
        }
    }

    /// <summary>The opening film, where it is due. The scene is loaded behind it, or stands already.</summary>
    private static async Task PlayVideo(SceneData scene, Action? load)
    {
        MainStoryLog.Log("RGLoading>>> [PlayVideo]");
        if (!StartVideoHelper.IsNeedVideo(scene))
        {
            StartVideoHelper.startVideo = null;
            load?.Invoke();
            return;
        }

        var (covers, ended) = (new TaskCompletionSource(), new TaskCompletionSource());
        var video = StartVideoHelper.startVideo = new StartVideo();
        video.ShowVideo(new StartVideoHandle
        {
            videoPath = StartVideoHelper.GetCurSceneVideoPath(), isShowMask = load is null, isClick = false,
            startVideoCallback = () => covers.TrySetResult(),
            errorVideoCallback = () =>
            {
                End();
                StartVideoHelper.startVideo = null;
            },
            onEndVideoCallback = End, endVideoCallback = static () => StartVideoHelper.startVideo = null,
        });
        await covers.Task;
        if (load is not null && !await SceneStands(load)) return;
        StartVideoHelper.SetCurScenePlayedVideo();
        video.SetIsClick(true);
        video.ShowSkip();
        // Not before: a player can't begin in a scene that isn't there yet.
        await ended.Task;
        StartVideoHelper.Complete();

        void End()
        {
            covers.TrySetResult();
            ended.TrySetResult();
        }
    }
}
