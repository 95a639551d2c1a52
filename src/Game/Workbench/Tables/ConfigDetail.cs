/*
 * Shows the text from DebugXMasterMock.GetAllMemoryContentInfo on a scrolling page. Template
 * builds the panel with an empty label, and OnCreated finds label, content and close button by
 * their paths, so the names have to agree in both methods. The text is read once, when the page is
 * created.
 */
namespace QuietPieces.Game.Workbench;

/// <summary>All overrides as text.</summary>
public sealed class ConfigDetail : BaseUI
{
    private const string Path = "Prefab/Debug/ConfigDetail";

    public override UIType getUiType() => UIType.UITypePop;

    public override PageSourceType GetPageName() => PageSourceType.ConfigDetail;

    public override void OnCreated()
    {
        base.OnCreated();
        var text = Part<Label>("Panel/Scroll View/Viewport/Content/Text");
        text.Text = Label.Literal(DebugXMasterMock.GetAllMemoryContentInfo());
        // The scroll range comes from the label's preferred height, so the text has to be set
        // before this.
        Part<RectTransform>("Panel/Scroll View/Viewport/Content").SizeDelta = new Vector2(0, text.PreferredHeight + Tokens.PageMargin);
        Part<MgrInput>("Panel/CloseButton").onClick = _ => MgrUI.instance.Pop(this, null);
    }

    protected override string GetPrefabPath() => Path;

    [Asset(Path)]
    private static SceneObject Template()
    {
        var root = TablePages.Page("ConfigDetail", "All changes");
        var panel = root.Child("Panel").Stretch();
        panel.CloseAt();
        var content = panel.Child("Scroll View").Stretch(new Edges(Tokens.PageMargin, 0, Tokens.PageMargin, 200)).ScrollContent<ScrollRectFaster>(vertical: true);
        content.Child("Text").Stretch().Text("", Tokens.BodyText, align: Anchor.TopLeft);
        return root;
    }
}
