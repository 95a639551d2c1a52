namespace QuietPieces.Base.Ui;

/// <summary>Escape closes the pop-up that it stands on. Such pop-ups are no pages, so they wouldn't be asked otherwise.</summary>
public sealed class ClosesWithEscape : Component, IBackPressed
{
    public Action? Close { get; set; }

    public PageSourceType CurrentPage() => QelNavigationSingle.singleton().GetCurrentPageName();

    public bool OnBackPressed()
    {
        Close?.Invoke();
        return true;
    }

    protected override void OnEnable() => MgrUI.instance.InterceptBackPress(this);

    protected override void OnDisable() => MgrUI.instance.RemoveBackPress(this);
}
