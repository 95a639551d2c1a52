namespace QuietPieces.Story;

/// <summary>
/// The page of a scene. It takes what was loaded, has it built, and leads home if that fails: the player isn't left before an empty page.
/// </summary>
public sealed partial class ScenePage : Component
{
    private const float LeavesAfter = 0.1f;
    private SceneData? _sceneData;
    private SceneView _view = null!;

    /// <summary>The scene has been accepted and is being built.</summary>
    public bool IsReady { get; private set; }

    public void SetParams(MainStoryResource? resource)
    {
        _sceneData = resource?.Input;
        _view = Owner.Get<SceneView>()!;
        _view.BackButton.Get<BackButton>()!.SetBtnClickListener(OnBackClick);
        try
        {
            if (_sceneData is not { } scene) throw new InvalidOperationException("Scene data null");
            DataManager.Instance.OnSceneCreate(resource!);
            bool hasVideo = StartVideoHelper.IsNeedVideo(scene), hasSceneSwitch = SceneSwitchHelper.IsPlay();
            _view.BindLoadComplete(hasVideo, hasSceneSwitch);
            IsReady = true;
            Routines.Start(Build(_view.Init(resource!, () => _view.StartPlay(scene, hasVideo, hasSceneSwitch))));
        }
        catch (Exception e)
        {
            GiveUp(e);
        }
    }

    public void OnClose()
    {
        MainStorySceneActions.BackToHomeSceneFromMainStory(BackToHomeSceneType.Default);
        OnBackPoint();
    }

    public void OnBackPoint() => StoryLog.Action("story_scene_quit", ("story_current_scene", _sceneData?.SceneRawMeta.Id ?? 0));

    /// <summary>Escape closes what lies on top. False: nothing does, and it may lead home.</summary>
    public bool AnswersEscape() => IsReady && _view.AnswersEscape();

    public void OnSeenAgain()
    {
        if (IsReady) _view.OnSeenAgain();
    }

    private void OnBackClick()
    {
        // The last repair is on its way to the card, which leads home itself.
        if (_sceneData?.Finished() == true) return;
        MainStoryRepository.CoreProvider.PlayClickEffect(ClickSource.SceneBack);
        OnClose();
    }

    /// <summary>The steps of the build, until one fails or the page has gone.</summary>
    private IEnumerator<Wait?> Build(IEnumerator<Wait?> steps)
    {
        while (this != null)
        {
            try
            {
                if (!steps.MoveNext()) yield break;
            }
            catch (Exception e)
            {
                GiveUp(e);
                yield break;
            }

            yield return steps.Current;
        }
    }

    /// <summary>Whatever is wrong with the scene's files, the next visit fetches them anew.</summary>
    private void GiveUp(Exception e)
    {
        MainStoryRepository.IsRgSceneNeedShowVideo = false;
        _sceneData?.Ab.Discard();
        _sceneData?.Json.Discard();
        MainStoryLog.LogFatal("RG game init failed.", e);
        DataManager.Instance.TellNotReady();
        // The page that carries this one may still be opening, and what isn't open can't be closed.
        Later.After(LeavesAfter, () =>
        {
            if (this != null) OnClose();
        });
    }
}
