namespace QuietPieces.Game.Gallery;

public sealed partial class SelectSourceOwnPicPanel
{
    private const string PanelPath = "Prefab/UserOwnPic/SelectSourceOwnPicPanel";
    private const float TileWidth = 476, TileHeight = 520, TileCorner = 60;
    private static readonly Color Choice = Color.Parse("#E8EFEC"), Dashes = Color.Parse("#CFC4B0");

    [Asset(PanelPath)]
    private static SceneObject Template()
    {
        var root = AlertTemplates.Dim(nameof(SelectSourceOwnPicPanel), out var box);
        box.Size(MathF.Min(1160, _Global.CanvasWidth - 40), 800);
        box.Child("Title").Size(800, 100).At(Anchor.Top, 0, -48).Text(QelLanguage.GetTextWithId(5002200, "Choose a photo"), Tokens.SectionText, weight: 900).Fitted();
        var tiles = box.Child("BtnPanel").Size(2 * TileWidth + 40, TileHeight).At(Anchor.Top, 0, -196);
        Gallery(tiles.Child("UseGalleryBtn").Size(TileWidth, TileHeight).At(Anchor.Left));
        Drop(tiles.Child("Drop").Size(TileWidth, TileHeight).At(Anchor.Right));
        box.Child("CloseBtn").RoundButton("ResArt/Image/Icons/x").At(Anchor.TopRight, 28, 28);
        return root;
    }

    private static void Gallery(SceneObject tile)
    {
        const float line = 6;
        tile.Fill(Tokens.Teal, TileCorner).With<PressLook>();
        tile.Child("Face").Stretch(Edges.All(line)).Shape(Choice, TileCorner - line);
        // The middle one lies on top.
        Print(tile, "Left", -100, 44, 196, 10);
        Print(tile, "Right", 100, 44, 196, -10);
        Print(tile, "Middle", 0, 50, 256, 1);
        var disc = tile.Child("Folder").Size(112, 112).At(Anchor.Bottom, 0, 44).Shape(Tokens.Teal, 56);
        disc.Child("Icon").Icon("ResArt/Image/Icons/folderOpen", 60, Color.White);
    }

    private static void Print(SceneObject tile, string name, float x, float y, float size, float angle)
    {
        var print = tile.Child(name).Size(size, size * 1.1f).At(Anchor.Center, x, y).Shape(Tokens.Card, 14).Shadow();
        print.Transform.LocalRotation = angle;
        CacheImage.Build(print.Child("Picture").Size(size - 28, size - 28).At(Anchor.Top, 0, -14), Tokens.Line);
    }

    private static void Drop(SceneObject tile)
    {
        DashedFrame.Build(tile.Child("Line").Stretch(), Dashes, TileCorner);
        tile.Child("Icon").Icon("ResArt/Image/Icons/trayArrow", 128, Tokens.Soft).At(Anchor.Center, 0, 88);
        tile.Child("Text").Size(TileWidth - 80, 130).At(Anchor.Center, 0, -88)
            .Text(QelLanguage.GetTextWithId(5002201, "or drop it onto the window"), Tokens.RowText, Tokens.Ink.WithAlpha(0.75f), 800).Fitted(lines: true);
    }
}
