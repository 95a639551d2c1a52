namespace QuietPieces.Game.Gallery;

public sealed partial class SelectSourceOwnPicPanel
{
    private const string PanelPath = "Prefab/UserOwnPic/SelectSourceOwnPicPanel";
    private const float TileWidth = 476, TileHeight = 520, TileCorner = 60, BoxHeight = 800, BoxMargin = 52;
    private static readonly Color Choice = Color.Parse("#E8EFEC"), Dashes = Color.Parse("#CFC4B0");

    [Asset(PanelPath)]
    private static SceneObject Template()
    {
        var root = AlertTemplates.Dim(nameof(SelectSourceOwnPicPanel), out var box);
        box.Size(MathF.Min(1160, _Global.CanvasWidth - 40), BoxHeight);
        box.Child("Title").Size(800, 100).At(Anchor.Top, 0, -48)
            .Text(QelLanguage.GetTextWithId(5002200, "Choose a photo"), Tokens.SectionText, weight: 900).Fitted();
        var tiles = box.Child("BtnPanel").Size(2 * TileWidth + 40, TileHeight).At(Anchor.Top, 0, -196);
        tiles.Transform.LocalScale = new Vector2(MathF.Min(1, (box.Transform.Rect.Width - 2 * BoxMargin) / tiles.Transform.Rect.Width));
        Gallery(Tile(tiles.Child("UseGalleryBtn")).At(Anchor.Left));
        Camera(Tile(tiles.Child("UseCameraBtn")).At(Anchor.Right));
        Drop(tiles.Child("Drop").Size(TileWidth, TileHeight).At(Anchor.Right));
        box.Child("DropText").Size(2 * TileWidth, 60).At(Anchor.Bottom, 0, 44).Text(DropWords, Tokens.BodyText + 4, Tokens.Soft, 800)
            .Fitted();
        box.Child("CloseBtn").RoundButton("ResArt/Image/Icons/x").At(Anchor.TopRight, _Global.IsPad ? 28 : 12, 28);
        return root;
    }

    private static string DropWords => QelLanguage.GetTextWithId(5002201, "or drop it onto the window");

    /// <summary>With a camera, its tile takes the place of the dashed one, whose words move below.</summary>
    private static void ShowCamera(SceneObject box, bool there)
    {
        foreach (string part in new[] { "BtnPanel/UseCameraBtn", "DropText" }) box.Find(part)!.Active = there;
        box.Find("BtnPanel/Drop")!.Active = !there;
        box.Transform.SizeDelta = box.Transform.SizeDelta with { Y = BoxHeight + (there ? 64 : 0) };
    }

    private static SceneObject Tile(SceneObject tile)
    {
        const float line = 6;
        tile.Size(TileWidth, TileHeight).Fill(Tokens.Teal, TileCorner).With<PressLook>();
        tile.Child("Face").Stretch(Edges.All(line)).Shape(Choice, TileCorner - line);
        return tile;
    }

    private static void Camera(SceneObject tile)
    {
        tile.Child("Icon").Icon("ResArt/Image/Icons/camera", 220, Tokens.Teal).At(Anchor.Center, 0, 60);
        tile.Child("Text").Size(TileWidth - 60, 100).At(Anchor.Bottom, 0, 52)
            .Text(QelLanguage.GetTextWithId(5002218, "Take a photo"), Tokens.RowText, weight: 800).Fitted();
    }

    private static void Gallery(SceneObject tile)
    {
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
            .Text(DropWords, Tokens.RowText, Tokens.Ink.WithAlpha(0.75f), 800).Fitted(lines: true);
    }
}
