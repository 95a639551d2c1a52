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
            content.Button(entry.Name, 1416, Row - 8, () => Refresh(entry), Tokens.Soft).Top(i * Row);
        }

        eventName = Line(1450, 48);
        unSupportText = Line(1530, 36);
        inputField = panel.Child("Value").Size(1416, 96).Top(1600).TextField("").Get<TextField>()!;
        panel.Button("Raise", 460, 120, OnClickTriggerEvent, Tokens.Coral).At(Anchor.BottomLeft, 60, 80);
        panel.Button("Back", 460, 120, () => MgrUI.instance.Pop(this, null), Tokens.Soft).At(Anchor.BottomRight, -60, 80);
        if (events.Length > 0) Refresh(events[0]);
        return base.initUI();
    }

    private Label Line(float y, float size) => panel.Words("", size).Size(1416, size * 1.5f).Top(y).Get<Label>()!;

    private void Refresh(ShareEvent entry)
    {
        _selectedEvent = entry;
        (eventName.Text, inputField.Text) = (entry.Name, "");
        inputField.Owner.Active = entry.GetDataType() is not null;
        if (inputField.Owner.Active) inputField.Begin();
        unSupportText.Text = entry.GetDataType() is { } type ? $"Event Param Type: {type.Name}. Type its value." : "Event Do not Support Param";
    }

    private void OnClickTriggerEvent() => _selectedEvent?.RaiseAny(QelXMaster.GetValueWithStr(inputField.Text, _selectedEvent.GetDataType(), null));

    [Asset(Path)]
    private static SceneObject Template()
    {
        var root = new SceneObject("DebugEventUi").Stretch();
        root.Child("Background").Stretch().With<Image>(static i => (i.Color, i.Bleeds) = (Tokens.Paper, true));
        var list = root.Child("List").Stretch(new Edges(60, 60, 60, 640)).With<RectMask>();
        var content = list.Child("Content");
        (content.Transform.AnchorMin, content.Transform.AnchorMax, content.Transform.Pivot) = (new(0, 1), Vector2.One, new(0.5f, 1));
        list.With<Empty4Raycast>().With<ScrollView>(s => (s.Content, s.Viewport, s.Horizontal) = (content.Transform, list.Transform, false));
        return root;
    }
}
