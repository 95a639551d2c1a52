/*
 * Shows a scrolling log page that other code reaches through the static Instance. Show pushes the
 * page unless one is open, OnAwake sets Instance and OnDestroy clears it. AppendLog writes to the
 * label held by DebugLogVM and then has it refit the scroll area, so it needs OnCreated to have
 * fetched that view model.
 */
namespace QuietPieces.Game.Workbench;

/// <summary>A text that anybody can write on, while it is open.</summary>
public sealed class DebugLogUi : BaseUI
{
    private const string Path = "Prefab/Debug/DebugAlertLog";
    private DebugLogVM viewModel = null!;

    /// <summary>
    /// Clears the static reference on a reset too, so that it doesn't outlive the page it points
    /// to.
    /// </summary>
    static DebugLogUi() => Statics.OnReset(static () => Instance = null);

    /// <summary>Null while none is open.</summary>
    public static DebugLogUi? Instance { get; private set; }

    public static void Show(Action? displayAction)
    {
        if (Instance == null) MgrUI.instance.Push<DebugLogUi>(displayAction);
    }

    public void AppendLog(string log)
    {
        // The line break comes first, so the first entry already starts on the second line.
        viewModel.content.Text += "\n " + Label.Literal(log);
        viewModel.Fit();
    }

    public override UIType getUiType() => UIType.UITypePop;

    public override PageSourceType GetPageName() => PageSourceType.EventDebugPanel;

    protected override string GetPrefabPath() => Path;

    public override void OnCreated()
    {
        base.OnCreated();
        viewModel = Part<DebugLogVM>("Panel");
        viewModel.close.onClick = static _ => MgrUI.instance.Pop(Instance!, null);
    }

    protected override void OnAwake() => Instance = this;

    protected override void OnDestroy() => Instance = null;

    [Asset(Path)]
    private static SceneObject Template()
    {
        var root = TablePages.Page("DebugAlertLog", "Log");
        var panel = root.Child("Panel").Stretch();
        var close = panel.CloseAt().Part<MgrInput>();
        var content = panel.Child("Scroll View").Stretch(new Edges(Tokens.PageMargin, 0, Tokens.PageMargin, 180)).ScrollContent<ScrollRectFaster>(vertical: true);
        content.Child("Text").Stretch().Text("", 30, align: Anchor.TopLeft).With<Label>(static l => l.Wrap = true).With(out Label text);
        panel.With<DebugLogVM>(v => (v.close, v.content) = (close, text));
        return root;
    }
}

/// <summary>The parts of that page.</summary>
public sealed class DebugLogVM : Component
{
    [Setting] public MgrInput close = null!;
    [Setting] public Label content = null!;

    /// <summary>
    /// The label's parent is the scroll content, whose height must follow the text or later lines
    /// couldn't be scrolled to. It has to run after each change of the text.
    /// </summary>
    public void Fit() => content.Owner.Parent!.Transform.SizeDelta = new Vector2(0, content.PreferredHeight + Tokens.PageMargin);
}
