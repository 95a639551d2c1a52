namespace QuietPieces.Game.Home;

/// <summary>The page of a theme. It is used again for others.</summary>
public abstract class BaseToday : Component
{
    public abstract void UpdatePageVm(TodayTagVm tag);

    /// <summary>Another theme has taken its place.</summary>
    public virtual void OnPageUnSelected() { }
}

/// <summary>A page that shows themes side by side.</summary>
public interface ITodayViewPager
{
    int GetPageCount();

    void OnPageBindIndex(BaseToday page, int index);

    void OnPageSelected(BaseToday page, int newIndex, TodayPageScrollView.PageSelectedMethod method);

    BaseToday CreateView();

    void OnPageUnSelected(BaseToday page, int oldIndex);
}
