namespace QuietPieces.Game.Gallery;

public sealed partial class TakePhotoPanel
{
    private const string PanelPath = "Prefab/UserOwnPic/TakePhotoPanel";
    private const float Margin = 60, Shutter = 148;

    [Asset(PanelPath)]
    private static SceneObject Template()
    {
        var root = AlertTemplates.Dim(nameof(TakePhotoPanel), out var box);
        float width = MathF.Min(1300, _Global.CanvasWidth - 40), view = width - 2 * Margin, height = view * 3 / 4;
        box.Size(width, height + Margin + Shutter + 100);
        box.Child("Ground").Size(view, height).At(Anchor.Top, 0, -Margin).Shape(Tokens.Line, Tokens.CardCorner);
        box.Child("View").Size(view, height).At(Anchor.Top, 0, -Margin).With<RawImage>(i =>
        {
            (i.Color, i.RaycastTarget, i.Material) = (Color.Clear, false, new Material("Rounded"));
            i.Material.Set("_RoundRadius", new Vector4(Tokens.CardCorner / view));
        });
        // A mirror: a player who leans to the left sees it on the left.
        box.Find("View")!.Transform.LocalScale = new Vector2(-1, 1);
        var button = box.Child("Shutter").Size(Shutter, Shutter).At(Anchor.Bottom, 0, 50).Fill(Tokens.Teal, Shutter / 2).Shadow()
            .With<PressLook>().With<MainAction>();
        button.Child("Icon").Icon("ResArt/Image/Icons/camera", 76, Color.White);
        box.Child("CloseBtn").RoundButton("ResArt/Image/Icons/x").At(Anchor.TopRight, 28, 28);
        return root;
    }
}
