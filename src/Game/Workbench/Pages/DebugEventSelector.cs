namespace QuietPieces.Game.Workbench;

/// <summary>An event on the list.</summary>
public sealed class DebugEventSelectorModel(ShareEvent sEvent) : ScrollSelectorModel
{
    public ShareEvent SEvent { get; } = sEvent;
}

/// <summary>The events that the bus knew when the page opened, by name. The one in the middle is chosen.</summary>
public sealed class DebugEventSelector : ScrollSelectorControl<DebugEventSelectorModel>
{
    private const float RowHeight = 84;

    public static DebugEventSelector Build(SceneObject strip)
    {
        strip.With<Empty4Raycast>().With<RectMask>();
        var frame = strip.Child("Frame").Wide(0, RowHeight).Fill(Tokens.Card, 28).With<Image>(static i => i.RaycastTarget = false);
        AtMiddle(frame);
        var content = strip.Child("Content").Wide(0, RowHeight);
        AtMiddle(content);
        var item = content.Child("Item").Size(Screen.Width - 2 * Tokens.PageMargin, RowHeight);
        item.Child("Text").Stretch(new Edges(32, 0, 32, 0)).Text("", Tokens.BodyText).Fitted().With(out Label text);
        item.With<DebugEventSelectorView>(v => (v.text, v.selectSize) = (text, item.Transform.SizeDelta));
        item.Active = false;
        return strip.With<DebugEventSelector>(s => (s.template, s.content, s.direct) = (item, content.Transform, ScrollDirect.Vertical)).Part<DebugEventSelector>();
    }

    protected override void OnAwake()
    {
        var all = new List<GlobalVariable.RefObject>();
        GlobalVariable.Internal_GetAll(all);
        var events = all.Select(static entry => entry.Value).OfType<ShareEvent>().OrderBy(static e => e.Name, StringComparer.Ordinal);
        Models.AddRange(events.Select(static e => new DebugEventSelectorModel(e)));
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        if (Views.Count > 0) SetLocation(Views[0].Location);
    }

    private static void AtMiddle(SceneObject o)
    {
        var r = o.Transform;
        (r.AnchorMin, r.AnchorMax, r.Pivot, r.AnchoredPosition) = (new Vector2(0, 0.5f), new Vector2(1, 0.5f), new Vector2(0.5f), Vector2.Zero);
    }
}

/// <summary>The event's name, paler the farther it is from the middle.</summary>
public sealed class DebugEventSelectorView : ScrollSelectorView<DebugEventSelectorModel>
{
    [Setting] public Label text = null!;
    [Setting] public Color cActive = Tokens.Teal;
    [Setting] public Color cDeActive = Tokens.Ink;

    public override void Refresh(float focus) => text.SetAlpha(Math.Clamp(focus, 0, 1));

    public override void OnSelectChange(bool isSelect)
    {
        base.OnSelectChange(isSelect);
        text.Color = (isSelect ? cActive : cDeActive).WithAlpha(text.Color.A);
    }

    public override void BindModel(DebugEventSelectorModel mode) => (Owner.Name, text.Text, text.Color) = (mode.SEvent.Name, Label.Literal(mode.SEvent.Name), cDeActive);
}
