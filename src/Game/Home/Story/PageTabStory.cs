namespace QuietPieces.Game.Home;

/// <summary>The Story tab: its chapters, and how far the player is in them.</summary>
public sealed class PageTabStory : TabPageBase
{
    public const string OnTabStoryFlash = "OnTabStoryFlash";
    public const string TabHomePopupIconPath = "TabHomePopupIconPath";
    private const string Template = "Prefab/uGUI/TabStory/TabStory";
    private const float StartOffset = 105, FirstCell = 196, BarHeight = 170, ClickGuard = 2;
    private SceneListRecycleView? _sceneListRecycleView;
    private RescueGameEntranceEntryControl? _homePopups;
    private bool _sceneEnteringFlag, _isListening;
    private bool isNeedFlash = true;

    /// <summary>Its list is short; nothing has to make way for it.</summary>
    public override ScrollRectFaster? GetScrollRectFaster() => null;

    public override PageSourceType GetPageSourceType() => PageSourceType.PageTabStory;

    public override IconSlidData? GetIconSlidData() => null;

    public override void SetVisible(bool visible)
    {
        base.SetVisible(visible);
        if (visible)
        {
            OnEnterRcIcon();
            TabStoryFlash();
        }
        else if (_homePopups is not null)
        {
            RescueGameEntranceEntryControl.RemoveHomePopupStack(_homePopups.GetHomePopup());
        }
    }

    /// <summary>From now on the pop-ups of this page answer.</summary>
    public void OnEnterRcIcon()
    {
        if (_homePopups is null)
        {
            _homePopups = RescueGameEntranceEntryControl.CreateEntrance(Owner, nameof(IconType.Tab), null, BindType.AlwaysKeep,
                static () => QelPreferences.GetString(TabHomePopupIconPath, RgFloatWindowJigsaw.Window));
            return;
        }

        // It is there already when the page has slid in.
        RescueGameEntranceEntryControl.RemoveHomePopupStack(_homePopups.GetHomePopup());
        RescueGameEntranceEntryControl.AddHomePopupStack(_homePopups.GetHomePopup());
    }

    /// <summary>Shows the scenes as they are now.</summary>
    public void TabStoryFlash()
    {
        if (isNeedFlash) InitSceneListRecycleView();
        isNeedFlash = true;
    }

    /// <summary>The list has just been built, and its page is about to be shown.</summary>
    public void SkipNextFlash() => isNeedFlash = false;

    protected override void OnFirstFrame()
    {
        _isListening = true;
        MainStoryRepository.EventApi.Subscribe(OnTabStoryFlash, TabStoryFlash);
        Owner.Part<Label>("img_ding/txt_Title").Text = QelLanguage.GetTextWithId(991068, "Story");
    }

    protected override void OnDestroy()
    {
        if (_isListening) MainStoryRepository.EventApi.UnSubscribe(OnTabStoryFlash, TabStoryFlash);
    }

    private void InitSceneListRecycleView()
    {
        // Back from a chapter, every click is a new choice.
        _sceneEnteringFlag = false;
        _sceneListRecycleView?.Destroy();
        _sceneListRecycleView = new SceneListRecycleView(Owner.Find("ScrollVContent"), new SceneListActions(null,
            SceneSwitchHelper.IsPlay() ? null : OnClick, OnClickListItemPoint, StartOffset, SceneSwitchHelper.IsPlay, ListItemModel.Tab));
        DataManager.Instance.LogEvent(isShow: true, isList: true, isTab: true, 0, -1);
    }

    private void OnClick(int scene)
    {
        if (_sceneEnteringFlag) return;
        _sceneEnteringFlag = true;
        // Not the page's own: the scene soon covers it, and that would be the end of the call.
        QelCoroutineUtil.DispatchAfter(ClickGuard, EndClickGuard);
        var story = DataManager.Instance;
        story.MainStoryProvider.Show<SceneLoadingPopup>([story.GetMainStory(scene)], _ => EndClickGuard(), null);
    }

    private void EndClickGuard() => _sceneEnteringFlag = false;

    private static void OnClickListItemPoint(SceneListItemState state, int scene)
    {
        int status = state switch
        {
            SceneListItemState.Started => 0,
            SceneListItemState.Finished => DataManager.Instance.GetIsHaveReplyGame() ? 3 : 1,
            SceneListItemState.Lock => 2,
            _ => -1,
        };
        if (status >= 0) DataManager.Instance.LogEvent(isShow: false, isList: true, isTab: true, status, scene);
    }

    [Asset(Template)]
    private static SceneObject Build()
    {
        var page = new SceneObject("TabStory").Stretch();
        // It is filled when it is first shown.
        page.Active = false;
        page.Child("ScrollVContent").Stretch(new Edges(0, 0, 0, FirstCell - StartOffset)).PageWide();
        var top = page.Child("img_ding").Wide(0, BarHeight).PageWide().Fill(Tokens.Paper);
        top.Child("Fade").FadeBelowBar(BarHeight);
        top.Child("txt_Title").Size(1000, 112).At(Anchor.TopLeft, Tokens.PageMargin, -60).Text("", Tokens.TitleText, weight: 900, align: Anchor.Left);
        return page;
    }
}
