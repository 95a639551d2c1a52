/*
 * Builds the page for adding rows and hands its controls to the ConfigAddFieldView on the same
 * root. Template lays out the choice of table, an example row, an area for missing settings, one
 * for own lines, and two buttons. The out variables collect the controls on the way, and the
 * callback at the end puts them into the view's fields, which Begin takes as set. Area builds both
 * scrolling lists alike.
 */
namespace QuietPieces.Game.Workbench;

public sealed partial class ConfigAddFieldView
{
    public const string Path = "Prefab/Debug/ConfigAddField";
    /// <summary>
    /// The missing area ends at 570 + 460 = 1030, 30 above ManualTop. Select moves the manual area
    /// up to this place when the missing one is hidden.
    /// </summary>
    private const float MissingTop = 570;
    private const float ManualTop = 1060;
    private const float AreaHeight = 460;
    private const int LongestLine = 4000;

    [Asset(Path)]
    private static SceneObject Template()
    {
        var root = TablePages.Page("ConfigAddField", "Add rows");
        root.CloseAt().With(out MgrInput close);
        root.Caption("Table", 200);
        root.Row("Config", 250).DropDown().With(out DropDown table);
        root.Caption("A row of it", 376);
        root.Row("Example", 426).TextField("", LongestLine).With(out TextField sample);
        // Lines are copies of this one.
        var line = root.Child("ItemInput").Wide(0, TablePages.RowHeight).TextField("A cell, a comma, a cell, a comma", LongestLine);
        // The pattern stays hidden; AddLine clones it and switches the copy on.
        line.Active = false;

        var missing = Area(root, "LoseTips", "Asked for, and not in the table", MissingTop);
        ToggleController.Build(missing.Child("ToggleArea").Size(132, 72).At(Anchor.TopRight).Child("Toggle")).With(out ToggleController adds);
        var own = Area(root, "ManualAdd", "Lines of your own", ManualTop);
        // Less takes 150 from the right edge, so 170 leaves 20 between the two buttons.
        var plus = own.Child("Plus").Fill(Tokens.Teal, 36).Size(150, 72).At(Anchor.TopRight, -170).With<PressLook>().With(out MgrInput more);
        plus.Child("Text").Stretch().Text("More", Tokens.CaptionText, Color.White, 800);
        var minus = own.Child("Minus").Fill(Tokens.Soft, 36).Size(150, 72).At(Anchor.TopRight).With<PressLook>().With(out MgrInput less);
        minus.Child("Text").Stretch().Text("Less", Tokens.CaptionText, Color.White, 800);

        var buttons = root.Row("Buttons", ManualTop + AreaHeight + 40);
        buttons.ShareButton("Check", "Check", 0, 2, Tokens.Soft);
        buttons.ShareButton("Add", "Add", 1, 2);
        return root.With<ConfigAddFieldView>(view =>
        {
            (view.closeButton, view.config, view.example, view.itemInput) = (close, table, sample, line);
            (view.loseTips, view.loseToggle, view.manualAdd) = (missing, adds, own);
            (view.manualAddBtn, view.manualDeleteBtn) = (more, less);
            (view.checkButton, view.addButton) = (buttons.Part<MgrInput>("Check"), buttons.Part<MgrInput>("Add"));
        });
    }

    private static SceneObject Area(SceneObject root, string name, string caption, float top)
    {
        var area = root.Row(name, top, AreaHeight);
        area.Child("Caption").Wide(0, 72).Text(caption, Tokens.CaptionText, Tokens.Soft, align: Anchor.Left);
        // The last edge starts the list 90 below the area's top, clear of the 72 high caption. The
        // name belongs to the path that LinesOf looks up.
        area.Child("Scroll View").Stretch(new Edges(0, 0, 0, 90)).ScrollContent<ScrollRectFaster>(vertical: true);
        return area;
    }
}
