namespace QuietPieces.Game.Workbench;

/// <summary>
/// Everything that this product holds and no player meets, in one list over the running game. It is no page itself: the one below doesn't notice it.
/// </summary>
public sealed class DebugMenu : Component, IBackPressed
{
    /// <summary>Above pages, dialogs and toasts, below the house card.</summary>
    internal const int Order = 870;

    /// <summary>Some pages close themselves in their own way.</summary>
    private const float LeavesByItself = 0.4f;
    private static DebugMenu? _open;
    private readonly List<(BaseUI Dialog, float Alpha, bool TakesTouches)> _covered = [];
    private RoomList _list = null!;
    private List<BaseUI> _below = [];

    /// <summary>The page that has asked whether to leave it.</summary>
    private BaseUI? _asked;

    static DebugMenu() => Statics.OnReset(static () => _open = null);

    /// <summary>The list is there, and no page that was opened from it.</summary>
    public static bool IsListed => _open != null && _open._list.Owner.Active;

    /// <summary>In the order of the groups, then by name.</summary>
    public static IEnumerable<RoomLine> Lines()
    {
        foreach (var room in WorkbenchMenu.Rooms.OrderBy(static r => r.Group))
        {
            bool any = false;
            foreach (var (name, open) in room.Entries)
            {
                any = true;
                yield return new RoomLine(room.Group, name, open);
            }

            if (!any) yield return new RoomLine(room.Group, room.Name, () => DebugRoomPage.Open(room.Name, room.Build));
        }
    }

    public static void Open()
    {
        if (_open != null)
        {
            _open.ComeBack();
            return;
        }

        _open = new SceneObject("DebugMenu").Stretch().With<Canvas>(static c => (c.OverrideSorting, c.Layer, c.Order) = (true, "Top", Order)).With<Raycaster>()
            .Add<DebugMenu>();
        _open.Fill();
    }

    public static void Close()
    {
        if (_open != null)
        {
            _open.Owner.Active = false;
            _open.Owner.Destroy();
        }

        _open = null;
    }

    /// <summary>As a click on the line does.</summary>
    public static void Visit(RoomLine line)
    {
        Open();
        _open!.Enter(line);
    }

    public PageSourceType CurrentPage() => QelNavigationSingle.singleton().GetCurrentPageName();

    /// <summary>Closes the list; while a page stands open from it, that page, also one that keeps players from leaving.</summary>
    public bool OnBackPressed()
    {
        if (_list.Owner.Active)
        {
            Close();
            return true;
        }

        if (!OpenPages.HasCome(_below))
        {
            ComeBack();
            return true;
        }

        var dialog = MgrUI.instance.GetPopupStacks().FindLast(popup => !_covered.Exists(c => ReferenceEquals(c.Dialog, popup)));
        if ((dialog ?? MgrUI.instance.GetTopSlide()) is not { Transition: false } page) return true;
        // A second Escape, after the question whether to leave, means it.
        int open = OpenPages.Count;
        if (ReferenceEquals(page, _asked) || page.OnBackPressed())
        {
            MgrUI.instance.Pop(page, null);
            return true;
        }

        Later.After(LeavesByItself, () =>
        {
            if (page == null || page is not { Died: false, Transition: false }) return;
            if (OpenPages.Count > open) _asked = page;
            else MgrUI.instance.Pop(page, null);
        });
        return true;
    }

    /// <summary>One Escape is enough, also while the field has the keys.</summary>
    protected override void OnFrame()
    {
        if (_list.Owner.Active && Input.Typing && Input.Down(Key.Escape)) Close();
    }

    protected override void OnDestroy()
    {
        MgrUI.instance.RemoveBackPress(this);
        ShowDialogs();
    }

    private void Fill()
    {
        _list = RoomList.Build(Owner, "Everything", Lines().Select(line => line with { Open = () => Enter(line) }));
        _list.Owner.Child("Background").Stretch().With<Image>(static i => (i.Color, i.Bleeds) = (Tokens.Paper, true)).SiblingIndex = 0;
        _list.Owner.Child("Close").RoundButton("ResArt/Image/Icons/x", 96, 44).With<MgrInput>().At(Anchor.TopRight, -Tokens.PageMargin, -44).Part<MgrInput>().onClick = _ => Close();
        MgrUI.instance.InterceptBackPress(this);
        _list.Begin();
    }

    private void ComeBack()
    {
        this.StopRoutines();
        ShowList();
    }

    private void ShowList()
    {
        _list.Owner.Active = true;
        ShowDialogs();
        // A page that is seen again has asked for Escape meanwhile, and only the last one that did hears of it.
        MgrUI.instance.RemoveBackPress(this);
        MgrUI.instance.InterceptBackPress(this);
        // Late: the Escape that led back must not close the list as well.
        Later.LateThisFrame(static () =>
        {
            if (IsListed) _open!._list.Begin();
        });
    }

    /// <summary>They lie above all pages, and may have come below the list. The one that is opened shall be seen.</summary>
    private void HideDialogs()
    {
        foreach (var dialog in MgrUI.instance.GetPopupStacks())
        {
            var group = dialog.GetPanel().Transform.GetOrAddComponent<CanvasGroup>();
            _covered.Add((dialog, group.Alpha, group.TakesTouches));
            (group.Alpha, group.TakesTouches) = (0, false);
        }
    }

    private void ShowDialogs()
    {
        foreach (var (dialog, alpha, touches) in _covered)
        {
            if (dialog != null && dialog.GetPanel() is { } panel && panel != null && panel.Get<CanvasGroup>() is { } group) (group.Alpha, group.TakesTouches) = (alpha, touches);
        }

        _covered.Clear();
    }

    /// <summary>What is no page, as a toast, leaves the game visible until Escape.</summary>
    private void Enter(RoomLine line)
    {
        _list.Owner.Active = false;
        (_below, _asked) = (OpenPages.Now, null);
        HideDialogs();
        IEnumerator<Wait?> Follow()
        {
            bool came = false;
            using var steps = OpenPages.UntilClosed(_below);
            while (steps.MoveNext())
            {
                came |= OpenPages.HasCome(_below);
                yield return null;
            }

            if (came) ShowList();
        }

        this.StartRoutine(Follow());
        try
        {
            line.Open();
        }
        catch (Exception e)
        {
            DebugRoomPage.Open(line.Name, _ => throw e);
        }
    }
}
