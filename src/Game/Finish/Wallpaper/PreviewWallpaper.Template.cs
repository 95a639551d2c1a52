namespace QuietPieces.Game.Finish;

public sealed partial class PreviewWallpaper
{
    private const string Path = "Prefab/CorePlay/PicturePopup/PreviewWallpaper";

    /// <summary>Within the page's own band, and above its hearts.</summary>
    private const int AbovePage = 50;
    private const float Bezel = 14;

    /// <summary>Most of the page below is paper, which would outshine the picture.</summary>
    private static readonly Color Ground = Tokens.Dim.WithAlpha(1);

    [Asset(Path)]
    private static SceneObject Template()
    {
        var root = new SceneObject("PreviewWallpaper").Stretch()
            .With<Canvas>(static c => (c.Bleeds, c.OverrideSorting, c.Order) = (true, true, AbovePage)).With<Raycaster>();
        var ground = root.Child("Ground").Stretch().With<Image>(static i => (i.Color, i.Bleeds) = (Ground, true));
        var monitor = root.Child("Monitor").Size(100, 100).At(Anchor.Center).Fill(Tokens.Ink, 24).Shadow();
        var picture = monitor.Child("RawImage").Stretch().With<RawImage>(static i => i.RaycastTarget = false);
        var set = WallpaperButton.Build(root.Child("SetWallpaperButton")).At(Anchor.Center).With<CanvasGroup>();
        var close = root.Child("TopCloseButton").RoundButton("ResArt/Image/Icons/x", 100, 46).At(Anchor.Center).With<CanvasGroup>();
        return root.With<PreviewWallpaper>(p => (p.ground, p.monitor, p.picture, p.setWallpaperButton, p.closeButton) =
            (ground.Get<Image>()!, monitor.Transform, picture.Get<RawImage>()!, set, close));
    }
}
