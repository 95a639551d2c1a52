namespace QuietPieces.Story;

/// <summary>Carries the scene page among the game's other pages. The back key leaves the scene only while it stands.</summary>
public sealed class RGSceneBinderSlide : BaseUI, IBackPressed
{
    private ScenePage? _scenePage;
    private bool _isBackPress, _isLeft;

    public override PageSourceType GetPageName() => PageSourceType.JigsawRescueGameSlide;

    public PageSourceType CurrentPage() => PageSourceType.JigsawRescueGameSlide;

    public override bool OnBackPressed()
    {
        if (!_isBackPress) return false;
        if (_scenePage?.AnswersEscape() == true) return true;
        MainStorySceneActions.BackToHomeSceneFromMainStory(BackToHomeSceneType.Default);
        return true;
    }

    protected override string GetPrefabPath() => MainStorySceneActions.MainStoryPrefabPath;

    public override void OnCreated()
    {
        base.OnCreated();
        // The scene may stand before the next line but one has returned.
        MgrUI.instance.InterceptBackPress(this);
        MainStoryRepository.EventApi.Subscribe(MainStoryEventConst.InSceneInitComplete, OnSceneInitComplete);
        MainStoryRepository.EventApi.Subscribe(MainStoryEventConst.InMainStoryRemoveBackPress, RemoveBackPress);
        if (_param is [_, Action created, ..]) created();
        var pages = new List<ScenePage>();
        panel.GetInChildren(pages);
        _scenePage = pages[0];
        _scenePage.SetParams(_param is [MainStoryResource resource, ..] ? resource : null);
    }

    public override void OnWillAppear()
    {
        base.OnWillAppear();
        _scenePage?.OnSeenAgain();
    }

    public override AnimationParams[] GetNormalAnimationParams(AnimationParams enter, AnimationParams exit)
    {
        var wait = AnimationParams.DefaultWaitAni(0, 0);
        return [wait with { EnterTime = 1 }, wait with { EnterTime = 1 }];
    }

    public override AnimationParams[] GetTransitionAnimationParams(AnimationParams enter, AnimationParams exit) =>
        [AnimationParams.DefaultTransitionAni(), AnimationParams.DefaultTransitionAni()];

    /// <summary>The way back has begun.</summary>
    public void RemoveBackPress() => (_isBackPress, _isLeft) = (false, true);

    public override void OnFinished()
    {
        base.OnFinished();
        if (_isLeft) return;
        // A picture of the place is taken as it goes, and what is hidden has none.
        panel.Active = true;
        MainStorySceneActions.OnPageGone();
    }

    /// <summary>A player who sees the scene may touch it, though the page is still on its way.</summary>
    public void OnSceneInitComplete()
    {
        _isBackPress = true;
        MgrUI.instance.UISlide.SetClickAble(true);
    }

    /// <summary>Who closes the game in the middle of a repair leaves, too, also from a page that covers the scene.</summary>
    protected override void OnAppQuit()
    {
        if (_isLeft) return;
        panel.Active = true;
        MainStoryRepository.EventApi.Raise(MainStoryEventConst.InMainStoryRemoveBackPress);
    }

    protected override void OnDestroy()
    {
        MgrUI.instance.RemoveBackPress(this);
        MainStoryRepository.EventApi.UnSubscribe(MainStoryEventConst.InSceneInitComplete, OnSceneInitComplete);
        MainStoryRepository.EventApi.UnSubscribe(MainStoryEventConst.InMainStoryRemoveBackPress, RemoveBackPress);
        base.OnDestroy();
    }
}
