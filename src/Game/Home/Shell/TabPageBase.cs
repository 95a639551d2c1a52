namespace QuietPieces.Game.Home;

public interface ITabPage
{
    void SetVisible(bool visible);

    void ResetToTop();

    PageSourceType GetPageSourceType();

    IconSlidData? GetIconSlidData();

    float GetTopBlockingHeight();

    float GetBottomBlockingHeight();
}

/// <summary>Where a tab page scrolls.</summary>
public sealed record IconSlidData(ScrollRectFaster ScrollView, RectTransform Content);

/// <summary>What lies behind one tab of the home.</summary>
public abstract class TabPageBase : Component, ITabPage
{
    /// <summary>Above the tab bar: where the way back to a list's top stands, and from where it comes.</summary>
    protected const float TopButtonPlace = 279, TopButtonComesFrom = 244;

    static TabPageBase() => Statics.OnReset(() => TodayPageOnEnable = null);

    /// <summary>A page of pictures stands there again.</summary>
    public static event Action<SceneObject>? TodayPageOnEnable;

    public event Action<bool>? SetPageVisible;

    public TabBarBase? TabBar { get; set; }

    /// <summary>Null for a page without a long list.</summary>
    public RecycleView? RecycleView { get; protected set; }

    public abstract ScrollRectFaster? GetScrollRectFaster();

    public abstract PageSourceType GetPageSourceType();

    public abstract IconSlidData? GetIconSlidData();

    public virtual void SetVisible(bool visible)
    {
        Owner.Active = visible;
        // Not before the home itself: that waits until it has come.
        Owner.SetClickAble(visible && Owner.Parent?.GetInParents<Raycaster>() is not { Enabled: false });
        SetPageVisible?.Invoke(visible);
    }

    public virtual void ResetToTop()
    {
        if (RecycleView == null) return;
        RecycleView.ReSetToTop(true);
        GlobalReport.OnBackToTopClick(false);
    }

    public virtual float GetTopBlockingHeight() => 0;

    public virtual float GetBottomBlockingHeight() => 0;

    public void TodayPageOnEnabled(SceneObject? anchor)
    {
        if (anchor != null) TodayPageOnEnable?.Invoke(anchor);
    }
}
