namespace QuietPieces.Story;

public sealed partial class SceneView
{
    private const float Zoom = 1.04f;
    private const float BubbleFadeSeconds = 0.117f;
    private Vector2 m_CachedSceneScale = Vector2.One;
    private bool _isWhenDisAppearShowAllIcon;

    /// <summary>Clears the stage for those who speak.</summary>
    public IEnumerator<Wait?> ShowDialogPopupCo(Action<object[]?> closeCallback, bool isWhenDisAppearShowAllIcon)
    {
        _isWhenDisAppearShowAllIcon = isWhenDisAppearShowAllIcon;
        BlockClicks(true);
        MainStoryPopups.Show<SceneDialogPopup>(null, closeCallback);
        HideInteraction(BubbleFadeSeconds);
        uiAniControl.DisAppearAllIcon(true);
        yield return Wait.Seconds(0.067f);
        ZoomTo(m_CachedSceneScale * Zoom, 0.967f);
        yield return Wait.Seconds(0.35f);
        BlockClicks(false);
    }

    /// <summary>Those who spoke have finished.</summary>
    public void ResumeScene() => this.StartRoutine(ResumeSceneCo());

    public void HideInteraction(float fadeOutDuration)
    {
        foreach (var area in _interactionAreas.Values)
        {
            if (area.Owner.ActiveInScene) area.FadeAni(fadeOutDuration);
        }
    }

    public void OnCompletedActionDialog(object[]? obejcts)
    {
        _isAniing = false;
        PlayGuide();
    }

    public void OnCompletedFinishDialog(object[]? objects) => this.StartRoutine(ShowFinishPopupCo());

    /// <summary>Only the way back comes in.</summary>
    public void OnCompletedReplayDialog(object[]? objects)
    {
        backButton.Get<BackButton>()!.SetBtnClickListener(OnReplayModeClickBackFromMainStory);
        uiAniControl.ShowViewIcon(IconGroup.BackBtn);
    }

    /// <summary>Everybody celebrates, and may say a word about the visit.</summary>
    public async Task ReplayStory()
    {
        bool someDance = _mainRole.Exists(static r => r.HasPose(Dance));
        foreach (var role in _mainRole)
        {
            role.TimeScale = 1;
            Wear(role, CleanSuit);
            string pose = someDance && role.HasPose(Dance) ? Dance : role.HasPose(Cheer) ? Cheer : Glad;
            role.Play(pose, loop: pose == Dance);
            if (pose == Glad) MainStoryLog.LogFatal("replay can not Find dongzuo3 and dongzuo4 Name:" + role.Owner.Name, null);
        }

        await Clock.Delay(1000);
        if (this != null) ShowReplayPopup();
    }

    public void ShowReplayPopup()
    {
        int script = _scene.SceneRawMeta.SceneRePlayScript;
        if (IsDialogDue(null, script, "Replay ")) ShowDialog(OnCompletedReplayDialog, showsControls: false);
        else OnCompletedReplayDialog(null);
    }

    public void OnReplayModeClickBackFromMainStory()
    {
        Core.PlayClickEffect(ClickSource.SceneBack);
        MainStorySceneActions.BackToHomeSceneFromMainStory(BackToHomeSceneType.Replay);
        StoryLog.Report("story_scene_replay_end", ("story_current_scene", _nowSceneID),
            ("story_scene_replay_stay_duration", GetNowTimeTick() - _rePlayTime));
    }

    /// <summary>What Escape closes, from the top down. True: it had an effect, or must have none now.</summary>
    public bool AnswersEscape()
    {
        if (MainStoryPopups.Shown<LockGuidePopup>() is { } guide) guide.Close();
        else if (MainStoryPopups.Shown<SceneFinishPopup>() is { } card) card.OnGreat();
        else if (MainStoryPopups.Shown<SceneFinishPopupWithLickButton>() is { } likeCard) likeCard.OnGreat();
        else if (MainStoryPopups.Shown<RepaireBuildShowPopup>() is { } items) items.OnTap();
        else if (MainStoryPopups.Shown<SceneDialogPopup>() is { } dialog && dialog.Skip()) return true;
        else if (_isReplayGame) OnReplayModeClickBackFromMainStory();
        else return _scene.Finished();
        return true;
    }

    private IEnumerator<Wait?> ResumeSceneCo()
    {
        ZoomTo(m_CachedSceneScale, 0.85f);
        yield return Wait.Seconds(0.334f);
        if (_isWhenDisAppearShowAllIcon)
        {
            uiAniControl.DisPlayAllIcon(true);
            yield return Wait.Seconds(0.116f);
        }

        foreach (var (id, area) in _interactionAreas)
        {
            // The bubble that has just been used is gone for good.
            if (!_scene.CheckIndexFinish(IdToIndex(id))) area.ShowAni(BubbleFadeSeconds);
        }
    }

    /// <summary>Whether a talk is to come now. One that has a key comes once, and the key is set here.</summary>
    private bool IsDialogDue(string? onceKey, int script, string moment, string item = "")
    {
        if (!m_StoryDialogSwitch) return false;
        const string fault = "script_id is overflow or a negative number.";
        if (script < 0) MainStoryLog.LogFatal($"dialog {moment}{fault} scene_id: {SceneId} ScriptID:{script}{item}");
        var prefs = MainStoryRepository.PrefsApi;
        if (script < 1 || (onceKey is not null && prefs.GetInt(onceKey, 0) != 0) || !Data.SetCurrentDialog(script)) return false;
        if (onceKey is not null) prefs.SetInt(onceKey, 1);
        return true;
    }

    private void ShowDialog(Action<object[]?> closed, bool showsControls) => this.StartRoutine(ShowDialogPopupCo(closed, showsControls));

    private void ZoomTo(Vector2 scale, float seconds)
    {
        foreach (var part in (ReadOnlySpan<RectTransform>)[_sceneObject.Transform, floatBg])
        {
            Tween.Kill(part);
            part.ScaleTo(scale, seconds).Ease(Ease.InOutSine);
        }
    }
}
