using static QuietPieces.Game.Home.IconType;

namespace QuietPieces.Game.Home;

/// <summary>The home of this game: pictures, and the story's window among them.</summary>
public sealed partial class JigsawHome : CanvasMain
{
    private const float ONGUIDEDISABLEINPUTTIME = 1, ONCHANGETOTABDISABLEINPUTTIME = 1, CLICKSTORYBOOKDISABLEINPUTTIME = 3.5f;
    private const string OnReminder = "E_EnterAppByLocalPush";
    private const int GuideWithoutBook = 1;
    private RescueGameEntranceEntryControl? _homeEntrance;
    private bool _hasStory;

    private static DataManager Data => DataManager.Instance;

    private static IEventApi Events => MainStoryRepository.EventApi;

    private TabPageBase? StoryPage => PageOf(TabType.Story);

    /// <summary>A new chapter is open that the player hasn't entered yet, and this game tells of it on a page of its own.</summary>
    public static bool GetIsShowRescueBook() => StoryTabBar.IsOpenTabStoryPage() && StoryTabBar.GetTabStoryGuideMod() != GuideWithoutBook
        && !Data.CheckAllSceneIsFinished() && Data.SceneMetas.Exists(static scene => scene.FreshUnlocked);

    /// <summary>The story never comes first by itself.</summary>
    public override void SetActiveBottomMenu()
    {
        var tabs = TabBar.ItemList;
        SetBottomBtnActive(tabs[tabs[0].TabType == TabType.Story && tabs.Count > 1 ? 1 : 0].TabType, isPlayAudio: true);
    }

    protected override void OnFirstFrame()
    {
        if (!Data.ConfigSwitch || Data.SceneMetas.Count == 0 || PageOf(TabType.Today) is not { } today) return;
        _hasStory = true;
        _homeEntrance = CreatEntrance(today.Owner, nameof(IconType.today));
        Follow(TabType.Today, IconType.today);
        Follow(TabType.Daily, daily_puzzle);
        Follow(TabType.MyArt, myart);
        Events.Subscribe<BackToHomeSceneType>(MainStoryEventConst.ESceneClosed, OnResumeGameCLose);
        Events.Subscribe(StoryTabBar.OnJumpToTabPage, JumpToTabStoryAni);
        Events.Subscribe(EntranceIconBase.OnJumpToTabStory, OnBannerClickJumpToStoryTab);
        Events.Subscribe(MainStoryEventConst.OnMainStoryLastItemFixed, OnMainStoryLastItemFixed);
        Events.Subscribe(OnReminder, OnReminderClicked);
        CanvasMainActions.pageBlockingInjector = new StoryTabClickBlocking { isBlocking = OnBlockingClickTabStory };
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (!_hasStory) return;
        Events.UnSubscribe<BackToHomeSceneType>(MainStoryEventConst.ESceneClosed, OnResumeGameCLose);
        Events.UnSubscribe(StoryTabBar.OnJumpToTabPage, JumpToTabStoryAni);
        Events.UnSubscribe(EntranceIconBase.OnJumpToTabStory, OnBannerClickJumpToStoryTab);
        Events.UnSubscribe(MainStoryEventConst.OnMainStoryLastItemFixed, OnMainStoryLastItemFixed);
        Events.UnSubscribe(OnReminder, OnReminderClicked);
    }

    private TabPageBase? PageOf(TabType tab) => TabBar.DicTabs.GetValueOrDefault(tab)?.Page;

    /// <summary>One window for all of these pages: it goes with the player.</summary>
    private void Follow(TabType tab, IconType name)
    {
        if (PageOf(tab) is not { } page) return;
        page.SetPageVisible += visible =>
        {
            if (visible) _homeEntrance!.ChangeScrollRect(page.Owner, name.ToString(), page.GetScrollRectFaster());
        };
    }

    /// <summary>Asked before a clicked tab is switched to.</summary>
    private sealed class StoryTabClickBlocking : IInjectorPageClickChangeBlocking
    {
        public Func<TabType, bool>? isBlocking { get; init; }

        public bool OnClickPageBlocking(TabType page) => isBlocking?.Invoke(page) == true;
    }
}
