namespace QuietPieces.Story;

public sealed partial class SceneView
{
    private const float LooksAround = 0.6f;
    private bool m_StoryDialogSwitch;
    private bool _isReplayGame;
    private int _rePlayTime;
    private int _nowSceneID;

    /// <summary>Who announces the end of loading.</summary>
    public void BindLoadComplete(bool hasVideo, bool hasSceneSwitch)
    {
        if (hasVideo) StartVideoHelper.OnCompletePlayVideo = OnLoadComplete;
        else if (hasSceneSwitch) SceneSwitchHelper.OnSceneSwitchFinish = OnLoadComplete;
    }

    public void StartPlay(SceneData sceneData, bool hasVideo, bool hasSceneSwitch)
    {
        _isReplayGame = isInReplayMode = false;
        _sceneObject.Active = true;
        _eventObservers.Clear();
        _sceneObject.GetInChildren(_eventObservers);
        SetSkeletonGraphicFreeze(false);
        PlayMainRoleAnim();
        ShowUnMappingEffects(true);
        FireEvent(SceneEvent.Start, 0);
        if (sceneData.Finished() && !sceneData.OwesThanks) StartReplay();
        if (!hasVideo && !hasSceneSwitch && !_isReplayGame) OnLoadComplete();
        StoryLog.Report("story_scene_list_click", ("story_current_scene", Data.GetCurrentScene()!.SceneRawMeta.Id),
            ("scene_status", _isReplayGame ? "complete" : "ongoing"));
        MainStoryRepository.EventApi.Raise(MainStoryEventConst.InSceneInitComplete);
    }

    /// <summary>Nothing covers the scene any more.</summary>
    public void OnLoadComplete()
    {
        foreach (var role in _mainRole) role.TimeScale = 1;
        (_sceneObject.Active, Owner.Active, _isShown) = (true, true, true);
        FireEvent(SceneEvent.ItemLive, 0);
        m_CachedSceneScale = _sceneObject.Transform.LocalScale;
        // A visit to a finished scene has its own way, with nothing to repair and only one control.
        if (_isReplayGame) return;
        if (_scene.Finished())
        {
            GiveThanks();
            return;
        }

        if (TalkDue() is { } talk)
        {
            uiAniControl.InitAndHide();
            After(0.2f, () => ShowDialog(OnCompletedActionDialog, showsControls: true, talk));
            return;
        }

        uiAniControl.InitAndShow();
        PlayGuide();
    }

    /// <summary>As after the last repair, which was on another visit.</summary>
    private void GiveThanks()
    {
        uiAniControl.InitAndShow();
        After(LooksAround, () =>
        {
            ToRoleHappyState(null);
            FireEvent(SceneEvent.Finish, 0);
            OnRefreshProgressComplete();
        });
    }

    private void StartReplay()
    {
        progressBar.FillProgressBar();
        _isReplayGame = isInReplayMode = true;
        m_CachedSceneScale = _sceneObject.Transform.LocalScale;
        uiAniControl.InitAndHide();
        ReplayStory();
        (_rePlayTime, _nowSceneID) = (GetNowTimeTick(), SceneId);
        StoryLog.Report("story_scene_replay_enter", ("story_current_scene", SceneId));
    }
}
