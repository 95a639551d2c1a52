namespace QuietPieces.Game.Workbench;

/// <summary>One room as a page of the running game.</summary>
public sealed class DebugRoomPage : BaseUI
{
    private const string Path = "Prefab/Debug/DebugRoomPage";

    /// <summary>In the place of the room that is open.</summary>
    public static void Open(string name, Action<SceneObject> build, RoomFit fit = RoomFit.Scaled)
    {
        void Show() => MgrUI.instance.Push<DebugRoomPage>(null, name, build, fit);
        // Pages may have been opened from it, and there is never a second one.
        if (MgrUI.instance.GetSlideStacks().Find(static page => page is DebugRoomPage) is { } before) MgrUI.instance.Pop(before, Show);
        else Show();
    }

    private RoomFit Fit => Given<RoomFit>();

    public override PageSourceType GetPageName() => PageSourceType.DebugRoom;

    public override void OnCreated()
    {
        base.OnCreated();
        Part<Label>("Bar/Title").Text = Given<string>();
        Part<MgrInput>("Bar/Close").onClick = _ => MgrUI.instance.Pop(this, null);
        if (Fit == RoomFit.Tab) ShowAsTab();
        else Fill();
    }

    /// <summary>The tabs of the home measure themselves, and want to stand still for it.</summary>
    public override void OnDidAppear()
    {
        base.OnDidAppear();
        if (Fit == RoomFit.Tab && panel.Find("Room") is null) Fill();
    }

    protected override string GetPrefabPath() => Path;

    private void ShowAsTab()
    {
        (Part<Image>("Bar").Enabled, Part<Label>("Bar/Title").Enabled) = (false, false);
        Part<SceneObject>("Bar/Close").SetParent(panel);
        Part<SceneObject>("Close").At(Anchor.BottomRight, -Tokens.PageMargin, 32);
    }

    private void Fill()
    {
        var area = panel.RoomArea(Fit);
        area.SiblingIndex = 1;
        try
        {
            Given<Action<SceneObject>>()(area);
            Raise(area, PageOder);
        }
        catch (Exception e)
        {
            area.Destroy();
            var said = panel.RoomArea().Child("Fault").Stretch(Edges.All(Tokens.PageMargin));
            said.Text(Label.Literal($"This room can't be shown.\n\n{e.GetType().Name}: {e.Message}"), Tokens.BodyText, align: Anchor.TopLeft).Part<Label>().Wrap = true;
        }
    }

    /// <summary>Rooms count the orders of their sheets from zero. What came from a template has its place on the page already.</summary>
    private static void Raise(SceneObject o, int order)
    {
        if (o.Get<Canvas>() is { Order: > 0 and < 100 } canvas) canvas.Order += order;
        if (o.Get<Particles>() is { Order: >= 0 and < 100 } particles) particles.Order += order;
        foreach (var child in o.Children) Raise(child, order);
    }

    [Asset(Path)]
    private static SceneObject Template()
    {
        var root = new SceneObject("DebugRoomPage").Stretch();
        root.Child("Background").Stretch().With<Image>(static i => (i.Color, i.Bleeds) = (Tokens.Paper, true));
        var bar = root.Child("Bar").Wide(0, RoomParts.BarHeight).With<Image>(static i => (i.Color, i.Bleeds) = (Tokens.Paper, true));
        bar.Child("Title").Stretch(new Edges(Tokens.PageMargin, 0, 200, 0)).Text("", Tokens.SectionText, weight: 800, align: Anchor.Left).Fitted();
        bar.Child("Close").RoundButton("ResArt/Image/Icons/x", 96, 44).With<MgrInput>().At(Anchor.Right, -Tokens.PageMargin);
        return root;
    }
}
