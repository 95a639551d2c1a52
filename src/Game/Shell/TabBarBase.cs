namespace QuietPieces.Game.Shell;

/// <summary>The strip of tabs at the bottom of the home. It knows which tabs there are, and makes their pages.</summary>
public abstract class TabBarBase : Component
{
    private const string menuPath = "Prefab/uGUI/TabBar/TabBar";
    private static TabBarBase? _mainTabBar;
    private SceneObject _canvasMainTransform = null!;

    static TabBarBase() => Statics.OnReset(() => _mainTabBar = null);

    /// <summary>From left to right.</summary>
    public List<TabBarItemBase> ItemList { get; } = [];

    /// <summary>Those that have a page.</summary>
    public Dictionary<CanvasMain.TabType, TabBarItemBase> DicTabs { get; } = [];

    public abstract float BlockHeight { get; }

    public static TabBarBase InstantiateTabBar(SceneObject parent) => _mainTabBar = Make(parent);

    /// <summary>Only to look at: it shows where the tabs are.</summary>
    public static TabBarBase InstantiateView(SceneObject parent)
    {
        var bar = Make(parent);
        bar.InitView();
        bar.SetClickable(false);
        return bar;
    }

    private static TabBarBase Make(SceneObject parent)
    {
        var bar = CanvasController.InstantiateGameObject(StaticResourceLoader.Load<SceneObject>(menuPath), parent)!.Get<TabBarBase>()!;
        bar.Init();
        bar.AdjustTransform();
        return bar;
    }

    /// <summary>How much of a page it covers.</summary>
    public static float GetTabBarBlockHeight() => _mainTabBar != null ? _mainTabBar.BlockHeight : 0;

    public static TabBarItemBase GetItem(CanvasMain.TabType tabType, SceneObject parent)
    {
        var item = CanvasController.InstantiateGameObject(StaticResourceLoader.Load<SceneObject>("Prefab/uGUI/TabBar/TabBarItem"), parent)!.Get<TabBarItemBase>()!;
        item.TabType = tabType;
        return item;
    }

    public abstract void AdjustTransform();

    protected virtual void Init() { }

    public abstract void SetClickable(bool clickable);

    public virtual void OnPageSelectChange(CanvasMain.TabType page) { }

    /// <summary>Makes or finds the page of each tab.</summary>
    public void InitTab(SceneObject home)
    {
        _canvasMainTransform = home;
        foreach (var item in ItemList)
        {
            if (GetPage(item.TabType, new Vector2(0, BlockHeight)) is not { } page)
            {
                // Neither icon nor name, and nowhere to go.
                item.Owner.Active = false;
                continue;
            }

            page.TabBar = this;
            DicTabs[item.TabType] = item;
            item.Page = page;
            item.IsCanShowRedPoint = item.TabType == CanvasMain.TabType.Gallery;
            item.Init();
            if (item.TabType == CanvasMain.TabType.MyArt) ShowNewPictures(item);
        }

        // Pages lie under the bar.
        Owner.SiblingIndex = home.Children.Count - 1;
    }

    public TabPageBase? GetPage(CanvasMain.TabType tabType, Vector2 bottomSize)
    {
        var tab = Tabs.Get(tabType);
        if (tab.Page?.Invoke(_canvasMainTransform) is not { } page) return null;
        page.Transform.OffsetMin = page.Transform.OffsetMin with { Y = tab.EndsAboveBar ? bottomSize.Y : 0 };
        return page;
    }

    /// <summary>Out of the window and back, for a page that needs the room. It hangs on the lower edge, wherever the window has that by now.</summary>
    public void DoAnimation(bool hide)
    {
        Tween.Kill(Transform);
        if (hide)
        {
            Transform.MoveYTo(-BlockHeight, 0.167f).Ease(Ease.InQuad).OnComplete(() => Owner.Active = false);
            return;
        }

        Owner.Active = true;
        Transform.MoveYTo(0, 0.25f).Delay(0.117f).Ease(Ease.OutQuart);
    }

    /// <summary>1 when the second tab lies left of the first, -1 at its right, 0 for the same.</summary>
    public int GetPageRelativePosition(CanvasMain.TabType a, CanvasMain.TabType b)
    {
        int first = ItemList.FindIndex(item => item.TabType == a), second = ItemList.FindIndex(item => item.TabType == b);
        return first == second ? 0 : second < first ? 1 : -1;
    }

    /// <summary>For a bar without pages, which only shows where the tabs are.</summary>
    public void InitView()
    {
        foreach (var item in ItemList.OfType<TabBarItem05>())
        {
            item.InitView();
            item.Select05(item.TabType == CanvasMain.CurrentType);
        }
    }

    /// <summary>A dot tells of pictures that the player hasn't seen among their own.</summary>
    private static void ShowNewPictures(TabBarItemBase item)
    {
        var dot = MyArtRedDotMgr.GetRedDotMgr();
        item.ShowUnread(dot.FavoriteRedDotEnable());
        dot.AddMyArtRedDotListener(item.ShowUnread);
        if (QelPreferences.GetInt("ClaimBonusImage") == 1) dot.FavoriteRedDotEnable(true);
    }
}
