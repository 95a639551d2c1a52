/*
 * Builds a page that lists events over a detail area with the chosen event's name, its data type,
 * a text field and two buttons. GetPrefabPath and the Asset attribute share one path, so opening
 * the page leads to Template. Template wires the parts into DebugEventUiController, which does the
 * work once the page runs.
 */
namespace QuietPieces.Game.Workbench;

/// <summary>All named events of the bus. One can be raised, with what is typed as its data.</summary>
public sealed class DebugEventUi : BaseUI
{
    private const string Path = "Prefab/Debug/DebugEventUi";
    /// <summary>
    /// The list ends 600 above the lower edge, clear of the highest row below it: EventName starts
    /// at 490 and is 72 high, so it reaches 562.
    /// </summary>
    private const float ListTop = 180, BelowList = 600;

    public static void DebugStarter() => Log.Info("[DebugEventUi] Calling Method DebugStarters");

    public override UIType getUiType() => UIType.UITypePop;

    public override PageSourceType GetPageName() => PageSourceType.EventDebugPanel;

    protected override string GetPrefabPath() => Path;

    [Asset(Path)]
    private static SceneObject Template()
    {
        var root = TablePages.Page("DebugEventUi", "Events");
        var selector = DebugEventSelector.Build(root.Child("Selector").Stretch(new Edges(Tokens.PageMargin, BelowList, Tokens.PageMargin, ListTop)));
        Low("EventName", 490, 72).Text("", 48, weight: 800).Fitted().With(out Label name);
        Low("Type", 420, 56).Text("", Tokens.BodyText, Tokens.Soft).Fitted().With(out Label type);
        Low("Value", 270, TablePages.RowHeight).TextField("Its value").With(out TextField value);
        var buttons = Low("Buttons", 80, TablePages.RowHeight);
        buttons.ShareButton("Raise", "Raise", 0, 2, Tokens.Coral);
        buttons.ShareButton("Back", "Back", 1, 2);
        // The controller's settings are filled here, and its first frame uses them without null
        // checks. The names given to Find must match those given to ShareButton.
        root.With<DebugEventUiController>(c =>
        {
            (c.selector, c.inputField, c.eventName, c.unSupportText) = (selector, value, name, type);
            (c.raise, c.back) = (buttons.Find("Raise")!.Part<MgrInput>(), buttons.Find("Back")!.Part<MgrInput>());
        });
        return root;

        // As wide as the page, so far above its lower edge.
        SceneObject Low(string name, float above, float height)
        {
            var row = root.Child(name).Wide(Tokens.PageMargin, height);
            var r = row.Transform;
            (r.AnchorMin, r.AnchorMax, r.Pivot, r.AnchoredPosition) = (Vector2.Zero, new Vector2(1, 0), new Vector2(0.5f, 0), new Vector2(0, above));
            return row;
        }
    }
}
