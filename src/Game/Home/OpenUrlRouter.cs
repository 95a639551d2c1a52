namespace QuietPieces.Game.Home;

/// <summary>
/// Turns a path into a place in the game: "today", "myart", "category:7", "tag:theme|text", one or two of them with a slash between.
/// Whoever waits for the end is told, whether a place was found or not.
/// </summary>
public static partial class OpenUrlRouter
{
    private const float PageDelay = 1;
    private const float CoverStays = 1.5f;
    private static readonly Queue<JumpInfo> Jumps = [];

    private static int _late;

    static OpenUrlRouter() => Statics.OnReset(static () =>
    {
        Jumps.Clear();
        _late = 0;
    });

    /// <summary>Links that reach the running game. One that brings nothing along and leads nowhere disturbs nobody.</summary>
    public static void Listen() => QelEvent.Subscribe<JumpInfo>(OpenUrlHandler.EventKeyJump, static jump =>
    {
        if (jump.finishCallback is not null || LeadsSomewhere(jump.path)) DoHandleJump(jump.path, jump.finishCallback);
    });

    /// <summary>A link from outside: everything else closes first, under a cover. Several go one after the other.</summary>
    public static void DoHandleJump(string path, Action? jumpFinishAction)
    {
        Jumps.Enqueue(new JumpInfo(path, jumpFinishAction));
        if (Jumps.Count == 1) AppEntrance.WhenGone(static () => Routines.Start(GoOn()));
    }

    /// <summary>What the links bring comes at the end: the next one's cover would close it.</summary>
    private static IEnumerator<Wait?> GoOn()
    {
        List<Action> gifts = [];
        while (Jumps.TryPeek(out var jump))
        {
            // Of those that wait only the last one leads somewhere, or many would keep the game covered. What they bring comes all the same.
            for (; Jumps.Count > 1; jump = Jumps.Peek())
            {
                if (Jumps.Dequeue().finishCallback is { } early) gifts.Add(early);
            }

            Begin(jump.path);
            yield return Wait.Seconds(CoverStays);
            yield return Wait.Until(static () => _late == 0);
            bool isGone = false;
            MgrUI.instance.Pop<OpenUrlLoading>(() => isGone = true);
            if (jump.finishCallback is { } gift) gifts.Add(gift);
            if (Jumps.Count > 1) yield return Wait.Until(() => isGone);
            Jumps.Dequeue();
        }

        gifts.ForEach(static gift => gift());
    }

    private static void Begin(string path)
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
            case "dailynew": Delayed(() => MgrUI.instance.Push<DailyNewSlide>(finish, new Dictionary<string, object?>())); break;
            case "tag:": Delayed(() => OpenTag(argument, finish)); break;
            case "category:": Delayed(() => OpenCategory(argument, finish)); break;
            case "gallerytopic:": Delayed(() => OpenTopic(argument.Split('|'), finish)); break;
            case "todaysurveypage:": OpenSurvey(argument.Split('|')); break;
            case "story:": Delayed(() => OpenStory(argument, finish)); break;
            default: finish?.Invoke(); break;
        }

        // Its questions, or the thanks for the answers.
        void OpenSurvey(string[] parts)
        {
            if (parts is not [_, { Length: > 0 } number])
            {
                finish?.Invoke();
                return;
            }

            var survey = new SurveyDataModel(number, SurveyType.Other);
            bool isDone = UserSurveyMgr.Instance.GetCurrentSurveyStatus(number) == UserSurveyStatus.FlexibleQuestionFinish;
            if (isDone) Delayed(() => MgrUI.instance.Push<UISlideUserSurveyDone>(finish, survey));
            else Delayed(() => UserSurveyMgr.Instance.EnterSurveyIfAvailable(survey, finish, null));
        }

        void Delayed(Action action)
        {
            if (needDelay) Routines.Start(Late(action));
            else action();
        }
    }

    /// <summary>On a slow computer the pages of before take longer to leave, and one that is still there can't be opened anew.</summary>
    private static IEnumerator<Wait?> Late(Action action)
    {
        _late++;
        yield return Wait.Seconds(PageDelay);
        yield return Wait.Until(static () => !MgrUI.instance.IsMoving);
        _late--;
        action();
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

    private static void OpenStory(string chapter, Action? finish)
    {
        if (StoryModelControl.Instance.TryMoveToChapter(chapter)) StoryModeCategorySlide.Enter(StoryHitPointSourceType.Banner, PageSourceType.Today, finish);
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
