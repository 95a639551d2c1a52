namespace QuietPieces.Base.Ui;

public sealed partial class MgrUI
{
    private readonly List<IBackPressed> _backStack = [];

    /// <summary>The last one added is asked first, as long as its page is the current one.</summary>
    public void InterceptBackPress(IBackPressed interceptor) => _backStack.Add(interceptor);

    public void RemoveBackPress(IBackPressed interceptor) => _backStack.Remove(interceptor);

    /// <summary>Closes the topmost thing that lets itself be closed. With one page left it leaves full screen, and else does nothing.</summary>
    private void HandleBackPress()
    {
        if (IsMoving) return;
        if (_backStack is [.., var last] && last.CurrentPage().Equals(QelNavigationSingle.singleton().GetCurrentPageName()) && last.OnBackPressed()) return;
        var asked = GetTopPopup() ?? (listSlide.Count > 1 ? GetTopSlide() : null);
        if (asked is null) Screen.FullScreen = false;
        else if (asked.OnBackPressed()) Pop(asked.GetType());
        QelDevLog.Log("Player Back Pressed", QelDevLog.Domain.Input, asked?.GetPageName().Name ?? "CanvasMain");
    }

    private void HandleEnter()
    {
        if (PanelInFront is { } page) MainAction.Press(page);
    }

    /// <summary>Null while a page comes or goes.</summary>
    private SceneObject? PanelInFront => !IsMoving ? (GetTopPopup() ?? GetTopSlide())?.GetPanel() : null;

    internal void HandleScrollKey(Key key) => PanelInFront?.Get<PageScroll>()?.Press(key);
}
