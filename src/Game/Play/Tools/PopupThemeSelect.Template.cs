namespace QuietPieces.Game.Play;

public sealed partial class PopupThemeSelect
{
    private const string Path = "Prefab/uGUI/ThemeSelect/PopupThemeSelect";
    private const float Cell = 200;
    private const float Margin = 40;
    private const float Corner = 28;

    [Asset(Path)]
    private static SceneObject Template()
    {
        var root = new SceneObject("PopupThemeSelect").Stretch().With<Canvas>(static c => c.Bleeds = true).With<Raycaster>().With<Empty4Raycast>(static e => e.Bleeds = true);
        var box = root.Child("PopupPanel").Stretch().Child("Bg").With<CanvasGroup>();
        var triangle = box.Child("Triangle").Size(44, 44).Fill(Tokens.Card, 8);
        (triangle.Transform.LocalRotation, triangle.Get<Image>()!.RaycastTarget) = (45, false);
        var themes = box.Child("Panel").Stretch().CardLook(Tokens.CardCorner);
        var cell = InCorner(themes.Child("Cell")).Fill(JigsawSlide.TableColor, Corner).With<PressLook>();
        cell.Child("None").Icon("ResArt/Image/Icons/prohibit", 72, Color.White.WithAlpha(0.7f));
        var border = InCorner(themes.Child("Border"), 8).Fill(Tokens.Teal, Corner + 8);
        border.Get<Image>()!.RaycastTarget = false;
        return root;
    }

    /// <summary>The first place of the grid.</summary>
    private static SceneObject InCorner(SceneObject o, float larger = 0)
    {
        o.Size(Cell + 2 * larger, Cell + 2 * larger);
        (o.Transform.AnchorMin, o.Transform.AnchorMax, o.Transform.Pivot) = (Vector2.UnitY, Vector2.UnitY, new Vector2(0.5f));
        return o;
    }
}
