namespace QuietPieces.Game.Workbench;

/// <summary>All named events of the bus. One can be raised, with what is typed as its data.</summary>
public sealed class DebugEventUi : BaseUI
{
    private const string Path = "Prefab/Debug/DebugEventUi";
    private const float Row = 72;
    private Label eventName = null!;
    private Label unSupportText = null!;
    private TextField inputField = null!;
    private ShareEvent? _selectedEvent;

    public override UIType getUiType() => UIType.UITypePop;

    public override PageSourceType GetPageName() => PageSourceType.EventDebugPanel;

    protected override string GetPrefabPath() => Path;

    protected override bool initUI()
    {
        var all = new List<GlobalVariable.RefObject>();
        GlobalVariable.Internal_GetAll(all);
        ShareEvent[] events = [.. all.Select(static entry => entry.Value).OfType<ShareEvent>().OrderBy(static e => e.Name, StringComparer.Ordinal)];
        var content = panel.Find("List/Content")!;
        content.Transform.SizeDelta = new Vector2(0, events.Length * Row);
        for (int i = 0; i < events.Length; i++)
        {
            var entry = events[i];
            content.Button(entry.Name, Screen.Width - 2 * Tokens.PageMargin, Row - 8, () => Refresh(entry), Tokens.Soft).Top(i * Row).Find("Text")!.Fitted();
        }

        eventName = Line(470, 48);
        unSupportText = Line(400, 36);
        inputField = panel.Child("Value").Size(Screen.Width - 2 * Tokens.PageMargin, 96).Bottom(250).TextField("").Get<TextField>()!;
        panel.Button("Raise", 460, 120, OnClickTriggerEvent, Tokens.Coral).At(Anchor.BottomLeft, Tokens.PageMargin, 80);
        panel.Button("Back", 460, 120, OnClickBack, Tokens.Soft).At(Anchor.BottomRight, -Tokens.PageMargin, 80);
        if (events.Length > 0) Refresh(events[0]);
        return base.initUI();
    }

    private Label Line(float y, float size) => panel.Words("", size).Size(Screen.Width - 2 * Tokens.PageMargin, size * 1.5f).Bottom(y).Fitted().Get<Label>()!;

    private void Refresh(ShareEvent entry)
    {
        _selectedEvent = entry;
        (eventName.Text, inputField.Text) = (entry.Name, "");
        inputField.Owner.Active = entry.GetDataType() is not null;
        if (inputField.Owner.Active) inputField.Begin();
        unSupportText.Text = entry.GetDataType() is { } type ? $"Event Param Type: {type.Name}. Type its value." : "Event Do not Support Param";
    }

    private void OnClickBack() => MgrUI.instance.Pop(this, null);

    private void OnClickTriggerEvent() => _selectedEvent?.RaiseAny(QelXMaster.GetValueWithStr(inputField.Text, _selectedEvent.GetDataType(), null));

    [Asset(Path)]
    private static SceneObject Template()
    {
        var root = TablePages.Page("DebugEventUi", "Events");
        var list = root.Child("List").Stretch(new Edges(0, 580, 0, 180)).With<RectMask>();
        var content = list.Child("Content");
        (content.Transform.AnchorMin, content.Transform.AnchorMax, content.Transform.Pivot) = (new(0, 1), Vector2.One, new(0.5f, 1));
        list.With<Empty4Raycast>().With<ScrollView>(s => (s.Content, s.Viewport, s.Horizontal) = (content.Transform, list.Transform, false));
        return root;
    }
}
