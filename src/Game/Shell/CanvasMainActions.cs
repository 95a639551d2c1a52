namespace QuietPieces.Game.Shell;

/// <summary>How the rest of the game reaches the home. Without one, nothing happens.</summary>
public static class CanvasMainActions
{
    private static CanvasMain? _canvasMain;

    static CanvasMainActions() => Statics.OnReset(() => (_canvasMain, pageBlockingInjector) = (null, new DefaultPageClickChangeBlocking()));

    public static IInjectorPageClickChangeBlocking pageBlockingInjector { get; set; } = new DefaultPageClickChangeBlocking();

    public static void SetMainPage(CanvasMain? page) => _canvasMain = page;

    public static void JumpToPage(CanvasMain.TabType page, bool isPlayAudio)
    {
        if (_canvasMain == null) return;
        CanvasMain.CurrentType = page;
        _canvasMain.SetBottomBtnActive(page, isPlayAudio);
    }

    /// <summary>A player's click on a tab.</summary>
    public static void ClickToPage(CanvasMain.TabType page, bool isPlayAudio)
    {
        QelAppLogUtil.LogAppAction("zun_bottom_tab_click", QelAppLogUtil.PLATFORM_ES, "tab_name", page.ToString());
        if (!pageBlockingInjector.OnClickPageBlocking(page)) JumpToPage(page, isPlayAudio);
    }

    public static void SwitchToPage(PageSourceType page, bool isPlayAudio)
    {
        if (Tabs.All.FirstOrDefault(tab => page.Equals(tab.OpensFor)) is { } tab) JumpToPage(tab.Kind, isPlayAudio);
    }

    public static void HideTabBar(bool hidden, bool forceAnimation)
    {
        if (_canvasMain != null) _canvasMain.HiddenTabBar(hidden, forceAnimation);
    }
}
