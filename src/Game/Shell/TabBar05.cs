namespace QuietPieces.Game.Shell;

/// <summary>A bar that may have a tab for the story.</summary>
public abstract class StoryTabBar : TabBarBase
{
    public const string OnJumpToTabPage = "OnJumpToTabPage";
    private const int Domain = 1201;

    /// <summary>A tab without a story behind it would be a dead end.</summary>
    public static bool IsOpenTabStoryPage() =>
        QelXMaster.GameConfigBoolValue("story_tab_switch") && DataManager.Instance is { ConfigSwitch: true, SceneMetas.Count: > 0 };

    public static int GetTabStoryGuideMod() => QelXMaster.GameConfigIntValue("story_tab_guide_mode", 1);

    public static int GetTabStoryOrder() => QelXMaster.GameConfigIntValue("story_tab_order", 1) - 1;

    protected void AddStoryTabPage()
    {
        if (!IsOpenTabStoryPage()) return;
        var item = GetItem(CanvasMain.TabType.Story, Owner);
        int order = GetTabStoryOrder();
        if (order >= 0 && order <= ItemList.Count)
        {
            ItemList.Insert(order, item);
            return;
        }

        ItemList.Add(item);
        QelLog.LogFatal(Domain, "CFG : story_tab_order Error", FatalLevel.Normal);
    }
}

/// <summary>Home, what the product adds, My Puzzles, story.</summary>
public sealed class TabBar05 : StoryTabBar
{
    private const float ItemWidth = 88;
    private float _extra;

    public override float BlockHeight => Transform.Rect.Height;

    public RectTransform? IconMyPuzzle { get; private set; }

    public RectTransform RootRect => Transform;

    public Image? IconMyPuzzleRedPoint { get; private set; }

    public CanvasGroup RootGroup => Transform.GetOrAddComponent<CanvasGroup>();

    public override void AdjustTransform() => Transform.SizeDelta += new Vector2(0, _Global.SafeBottom);

    public override void SetClickable(bool clickable) => Owner.SetClickAble(clickable);

    protected override void Init()
    {
        ItemList.Clear();
        ItemList.Add(GetItem(CanvasMain.TabType.Today, Owner));
        BaseInjector.Instance.AppInject.FillTabBaseInit(ItemList, Owner);
        ItemList.Add(GetItem(CanvasMain.TabType.MyArt, Owner));
        AddStoryTabPage();
        InitBar();
    }

    private void InitBar()
    {
        bool inset = _Global.SafeBottom != 0;
        _extra = inset ? 0 : MathF.Max(0, (_Global.CanvasHeight - _Global.DesignHeight) * 0.023310022f);
        float width = _Global.DesignWidth;
        Transform.SizeDelta = new Vector2(width, _extra + Tokens.TabBarHeight);
        int count = ItemList.Count;
        float margin = width * (count <= 2 ? 0.26f : count == 3 ? 0.175f : 0.152f) - ItemWidth / 2;
        float step = (width - 2 * margin - ItemWidth * count) / Math.Max(1, count - 1) + ItemWidth;
        for (int i = 0; i < count; i++)
        {
            ItemList[i].Transform.AnchoredPosition = new Vector2(margin + ItemWidth + step * i, inset ? 63 : _extra / 2 + 29.6f);
            // Beside more of them each has less room, and its neighbour's edge isn't its own.
            if (ItemList[i].Owner.Find("Touch") is { } touch) touch.Transform.SetSizeDeltaX(MathF.Min(touch.Transform.Rect.Width, step));
            if (ItemList[i].TabType == CanvasMain.TabType.MyArt) (IconMyPuzzle, IconMyPuzzleRedPoint) = (ItemList[i].Transform, ItemList[i].GetPrompt());
        }
    }
}
