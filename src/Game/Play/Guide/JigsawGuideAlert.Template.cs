namespace QuietPieces.Game.Play;

public sealed partial class JigsawGuideAlert
{
    private const string Path = "Prefab/uGUI/Jigsaw/JigsawGuideAlert";
    private const float Picture = 720;

    [Asset(Path)]
    private static SceneObject Template()
    {
        var root = new SceneObject("JigsawGuideAlert").Stretch().With<Image>(i => (i.Color, i.Bleeds) = (Tokens.Dim, true));
        var box = root.Child("PopupPanel").Size(980, 1290).CardLook(Tokens.PopupCorner);
        var table = box.Child("Table").Size(Picture, Picture).Top(120).Fill(Tokens.Line, 12);
        var zoom = table.Child("Window").Stretch().With<RectMask>(m => m.Radius = 12).Child("Zoom").Size(Picture, Picture);
        var board = OfPieces(zoom.Child("Board"));
        var moving = OfPieces(zoom.Child("PuzzlePiece").With<CanvasGroup>());
        var reveal = table.Child("Edge").Stretch().With<RectMask>(m => m.Radius = 12).Child("Mask").Size(0, 0).With<RectMask>(m => m.Radius = Picture);
        var whole = reveal.Child("Puzzle").Size(Picture, Picture).With<RawImage>(i => i.RaycastTarget = false);
        var light = table.Child("WhiteLight").Stretch().Fill(Color.White, 12);
        light.Get<Image>()!.RaycastTarget = false;
        box.Child("Text").Size(800, 150).Bottom(262).Text(QelLanguage.GetTextWithId(5000003, "Drag pieces to their place. Edge pieces hold to the frame, the others to pieces that are there already."), 40, Tokens.Ink).Fitted(lines: true);
        var button = box.Child("Button").MainButton(QelLanguage.GetTextWithId(5000004, "Got it"), 560, ThemeUtil.GetControlColor()).Bottom(84);
        return root.With<JigsawGuidePlay>(play =>
        {
            (play.zoom, play.board, play.piece, play.pieceGroup) = (zoom.Transform, board, moving, moving.Owner.Get<CanvasGroup>()!);
            (play.reveal, play.whole, play.light) = (reveal.Transform, whole.Get<RawImage>()!, light.Get<Image>()!);
        });
    }

    private static JigsawPiecesImage OfPieces(SceneObject o)
    {
        o.Transform.Pivot = Vector2.UnitY;
        return o.Stretch().With<JigsawPiecesImage>().Get<JigsawPiecesImage>()!;
    }
}
