namespace QuietPieces.Game.Home;

/// <summary>
/// Turns a path into a place in the game: "today", "myart", "category:7", "tag:theme|text", one or two of them with a slash between.
/// Whoever waits for the end is told, whether a place was found or not.
/// </summary>
public static partial class OpenUrlRouter
{
    private const float PageDelay = 1;
    private const float CoverStays = 1.5f;

    /// <summary>Links that reach the running game.</summary>
    public static void Listen() => QelEvent.Subscribe<JumpInfo>(OpenUrlHandler.EventKeyJump, static jump => DoHandleJump(jump.path, jump.finishCallback));

    /// <summary>A link from outside: everything else closes first, under a cover.</summary>
    public static void DoHandleJump(string path, Action? jumpFinishAction)
    {
        MgrUI.instance.PopPopup(int.MaxValue);
        MgrUI.instance.Push<OpenUrlLoading>();
        try
        {
            if (MgrUI.instance.CurTopSlide is not (null or CanvasMain)) MgrUI.instance.PopToSlide<CanvasMain>();
            string[] targets = path.Split('/');
            if (targets.Length <= 2) Array.ForEach(targets, static target => Jump(target, true, null));
        }
        catch (Exception e)
        {
            QelLog.LogFatal(QelErrorDomain.HandledException, "DoHandleJump " + e.Message, e, null, FatalLevel.Normal);
        }

        CoroutineUtil.DispatchAfter(CoverStays, () =>
        {
            MgrUI.instance.Pop<OpenUrlLoading>();
            jumpFinishAction?.Invoke();
        });
    }

    public static void JumpToPageDirectly(string path, Action? jumpFinishAction)
    {
        string[] targets = path.Split('/');
        if (targets.Length > 2) return;
        for (int i = 0; i < targets.Length; i++) Jump(targets[i], false, i == targets.Length - 1 ? jumpFinishAction : null);
    }

    public static void Jump(string path, bool needDelay, Action? finish)
    {
        string target = path.ToLowerInvariant();
        int colon = target.IndexOf(':');
        string argument = colon < 0 ? "" : target[(colon + 1)..];
        switch (colon < 0 ? target : target[..(colon + 1)])
        {
            case "today": SwitchTo(PageSourceType.Today, finish); break;
            case "myart": SwitchTo(PageSourceType.MyArt, finish); break;
            case "gallery": SwitchTo(PageSourceType.GalleryAll, finish); break;
            case "daily_page": SwitchTo(PageSourceType.PageDaily, finish); break;
            case "dailynew": Open("DailyNewSlide"); break;
            case "tag:": Delayed(() => OpenTag(argument, finish)); break;
            case "category:": Delayed(() => OpenCategory(argument, finish)); break;
            case "gallerytopic:": Delayed(() => OpenTopic(argument.Split('|'), finish)); break;
            case "todaysurveypage:": Open("UISlideUserSurveyDone"); break;
            case "story:": Open("StoryModeCategorySlide"); break;
            default: finish?.Invoke(); break;
        }

        void Open(string page) => Delayed(() => LaterPages.Open(page, finish));

        void Delayed(Action action)
        {
            if (needDelay) CoroutineUtil.DispatchAfter(PageDelay, action);
            else action();
        }
    }

    public static void ShowGalleryTopicWithoutColumnId(string topicId, Action? showFinish)
    {
        if (TopicActions.Find(topicId) is { } topic) TopicActions.JumpToTopic(topic, "", showFinish);
        else showFinish?.Invoke();
    }

    /// <summary>Only as long as the gallery has that row.</summary>
    public static void ShowGalleryTopicWithColumnId(string columnId, string topicId, Action? showFinish)
    {
        if (QelXMaster.GetRawMeta<CmsColumnGalleryRawMeta>(columnId) is not null && TopicActions.Find(topicId) is { } topic)
        {
            TopicActions.JumpToTopic(topic, columnId, showFinish);
            return;
        }

        showFinish?.Invoke();
    }

    public static bool IsHaveTopic(string topicId) => QelXMaster.GetRawMeta<CmsTopicRawMeta>(topicId) is not null;

    private static void OpenTopic(string[] parts, Action? finish)
    {
        if (parts is [var topic]) ShowGalleryTopicWithoutColumnId(topic, finish);
        else if (parts is [var column, var one]) ShowGalleryTopicWithColumnId(column, one, finish);
        else finish?.Invoke();
    }

    private static void SwitchTo(PageSourceType page, Action? finish)
    {
        CanvasMainActions.SwitchToPage(page, false);
        finish?.Invoke();
    }

    /// <summary>By the number of the theme's name.</summary>
    private static void OpenTag(string argument, Action? finish)
    {
        string[] parts = argument.Split('|');
        var tag = parts.Length == 2 && int.TryParse(parts[1], out int name) ? RecommendTagMgr.Instance.GetMeta()?.TagList.Find(t => t.NameId == name) : null;
        if (tag is null) finish?.Invoke();
        else TodayTagAction.JumpToTag(tag, new ItemSource(PageSourceType.Tag), finish);
    }

    private static void OpenCategory(string argument, Action? finish)
    {
        var row = int.TryParse(argument, out int id) ? CategoryPicsMgr.Instance.GetGalleryCategoryRawMetas().Find(r => r.Id == id) : null;
        if (row is null) finish?.Invoke();
        else CategoryActions.JumpToCategoryDetail(row, finish);
    }
}
