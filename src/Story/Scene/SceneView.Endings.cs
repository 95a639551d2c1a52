namespace QuietPieces.Story;

public sealed partial class SceneView
{
    private const float TrailDelay = 0.2f;
    private const float TrailSeconds = 1;
    private bool isShowAllFinishRewardBox;

    private static SceneFinishPopupBase? FinishCard => GetFinishViewType() == 1 ? MainStoryPopups.Get<SceneFinishPopup>()
        : MainStoryPopups.Get<SceneFinishPopupWithLickButton>();

    /// <summary>An item is whole: a trail of light carries that to the progress bar.</summary>
    public void OnItemFinished(int index, bool roleFix)
    {
        if (putItemAudioClip is { } sound) Core.PlaySound(sound, false, 1);
        Core.PlayVibration(true);
        PlayFlyToProgressAnim(index);
        if (!roleFix) PlayRoleReactionOnItemFix(null);
        FireEvent(_scene.Finished() ? SceneEvent.Finish : SceneEvent.ItemReplaced, 0);
        if (_scene.Finished()) FinishCard?.Prepare();
    }

    public void PlayFlyToProgressAnim(int index)
    {
        var (parent, start) = (Owner, Vector2.Zero);
        if (AfterItem(index) is { Texture: not null } after) (parent, start) = (after.Owner, after.Transform.Position);
        else if (_interactionAreas.GetValueOrDefault(IndexToId(index))?.Bubble is { } bubble) start = bubble.Position;
        Run(FlyToProgress(parent, start));
    }

    /// <summary>First comes what people say about the repair. That leads back here.</summary>
    public void OnRefreshProgressComplete()
    {
        OperationResetTime();
        if (TalkDue() is { } talk)
        {
            ShowDialog(OnCompletedActionDialog, showsControls: !_scene.Finished(), talk);
        }
        else if (!_scene.Finished())
        {
            _isAniing = false;
            PlayGuide();
        }
        else if (!isShowAllFinishRewardBox)
        {
            isShowAllFinishRewardBox = true;
            ShowAllFinishRewardBox();
        }
    }

    /// <summary>The game's own reward comes first, if it has one.</summary>
    public void ShowAllFinishRewardBox()
    {
        if (MainStoryRepository.IsStoryHaveFinishReward() && _scene.Finished()
            && MainStoryRepository.SceneFinishRewardAction?.PlaySceneFinishRewardPage is not null) SetSkeletonGraphicFreeze(true);
        else ShowAllFinishAnime();
    }

    public void ShowAllFinishAnime()
    {
        if (_scene.Finished()) PlayFinishAnim();
    }

    public void PlayFinishAnim()
    {
        ShowUnMappingEffects(false);
        SetSkeletonGraphicFreeze(false);
        ShowFinishPopup();
    }

    public void ShowFinishPopup()
    {
        if (LastTalkDue() is { } talk) ShowDialog(OnCompletedFinishDialog, showsControls: true, talk);
        else Run(ShowFinishPopupCo());
    }

    public IEnumerator<Wait?> ShowFinishPopupCo()
    {
        yield return Wait.Seconds(0.5f);
        LogSceneCompleteEvent();
        if (GetFinishViewType() == 1) MainStoryPopups.Show<SceneFinishPopup>();
        else MainStoryPopups.Show<SceneFinishPopupWithLickButton>();
        MainStoryRepository.EventApi.Raise(MainStoryEventConst.ESceneFinished);
    }

    public static int GetFinishViewType() => MainStoryRepository.ConfigProvider.ClientGameConfigIntValue("story_complete_style", 1);

    /// <summary>Effects that belong to no item, as dust in the light, are there until the scene is whole.</summary>
    public void ShowUnMappingEffects(bool show)
    {
        foreach (var view in _itemViews)
        {
            if (view is { UnMappingEffects: true, IsBefore: true }) view.TargetObject.Active = show;
        }
    }

    public void LogSceneCompleteEvent() => StoryLog.Report("story_scene_complete", ("story_current_scene", SceneId),
        ("level_index", Data.MainStoryProvider.GetCurLeveIndex()));

    private IEnumerator<Wait?> FlyToProgress(SceneObject parent, Vector2 start)
    {
        yield return Wait.Seconds(TrailDelay);
        var trail = StoryUtils.Instantiate(StaticResourceLoader.Load<SceneObject>(RepairTemplates + "BubbleTrail"), parent)!;
        trail.Transform.Position = start;
        var flight = trail.Transform.WorldMoveTo(progressBar.GetCenterPoint(), TrailSeconds).Ease(Ease.OutQuad);
        yield return flight;
        trail.Active = false;
        trail.Destroy();
        progressBar.UpdateProgress(needAnim: true, () =>
        {
            // Whoever leaves has kept the picture, and in the page's last frame the place has none any more.
            if (_isLeft) return;
            // The game may end here, too.
            KeepPicture();
            OnRefreshProgressComplete();
        });
    }
}
