/*
 * Builds the page on which one cell of a table is picked and changed. Template lays out the
 * choices of table, row and column, then the cell's text, the buttons for overrides and those for
 * other pages. It wires nothing itself: OnCreated finds the controls by paths such as
 * "Item/ItemInput", so a renamed child needs the same change there.
 */
namespace QuietPieces.Game.Workbench;

public sealed partial class DebugMockUI
{
    private const string Path = "Prefab/Debug/DebugMockUI";
    private const int LongestCell = 4000;

    [Asset(Path)]
    private static SceneObject Template()
    {
        var root = TablePages.Page("DebugMockUI", "Tables");
        root.CloseAt();
        root.Caption("Table", 200);
        root.Row("Config", 250).DropDown();

        root.Caption("Row", 376);
        // The row stands 170 below its caption, not 50 like the others, because the search field
        // comes between: 546 - 120 = 426, which is 50 below the caption.
        var item = root.Row("Item", 546).DropDown();
        // Above the list that it searches.
        var search = item.Child("ItemInput").Wide(0, TablePages.RowHeight);
        search.Transform.AnchoredPosition = new Vector2(0, TablePages.RowHeight + TablePages.Gap);
        // Cuts 2 × 120 = 240 off the right side, room for two buttons of 96 with a gap of 24
        // before each.
        search.Transform.OffsetMax -= new Vector2(2 * (TablePages.RowHeight + TablePages.Gap), 0);
        search.TextField("Search a key");
        float above = TablePages.RowHeight + TablePages.Gap;
        // One step of 120 to the left of the clear button, which stands at the right edge.
        item.Child("ItemSearchBtn").RoundButton("ResArt/Image/Icons/check", TablePages.RowHeight, 44).With<MgrInput>().At(Anchor.TopRight, -above, above);
        item.Child("ItemClearBtn").RoundButton("ResArt/Image/Icons/x", TablePages.RowHeight, 44).With<MgrInput>().At(Anchor.TopRight, 0, above);

        root.Caption("Column", 672);
        root.Row("Value", 722).DropDown();
        root.Caption("Cell", 848);
        root.Row("Content", 898, 260).TextField("Empty", LongestCell, lines: true);

        var overrides = root.Row("Overrides", 1190);
        overrides.ShareButton("EffectiveOnRunning", "Change for this run", 0, 2);
        overrides.ShareButton("Serialize", "Change and keep", 1, 2);
        root.Row("Note", 1306, 100).Text(
            "A change shows at once where nobody has read the value yet. What is kept counts at every start of a debug runtime.", Tokens.CaptionText, Tokens.Soft,
                align: Anchor.Left).Fitted(lines: true);

        var pages = root.Row("Pages", 1450);
        pages.ShareButton("Check", "All changes", 0, 3, Tokens.Soft);
        pages.ShareButton("Add", "Add rows", 1, 3, Tokens.Soft);
        pages.ShareButton("ClearAll", "Clear all", 2, 3, Tokens.Coral);
        return root;
    }
}
