namespace QuietPieces.Story;

public sealed partial class SceneLoadingPopup
{
    private const float Width = 1416, Height = 352, PictureWidth = 800, Space = 48, BarHeight = 28;

    /// <summary>The card of a chapter, as the list of scenes has it, with a bar where its button would be.</summary>
    internal static SceneObject Build(SceneObject parent)
    {
        var root = parent.Child(nameof(SceneLoadingPopup)).Stretch();
        root.Active = false;
        // Nothing behind the card can be clicked.
        root.With<Empty4Raycast>();
        var panel = root.Child("PopupPanel").Size(Width, Height).CardLook();
        var display = panel.Child("SceneListItem").Stretch().Child("SceneDisplay").Stretch();
        var picture = display.Child("SceneImage").Stretch().With<RectMask>(static m => m.Radius = Tokens.CardCorner);
        // As high as the card; the sides are cut.
        float wide = Height * 1416 / 680;
        var window = picture.Child("Window").Left(0).Size(PictureWidth, Height).With<RectMask>();
        var image = Picture(window, MathF.Max(wide, PictureWidth), Height * MathF.Max(1, PictureWidth / wide));

        float left = PictureWidth + Space, words = Width - PictureWidth - 2 * Space;
        picture.Child("Img_TitleDi").At(Anchor.TopLeft, left, -40).Size(words, 80).Child("txt_Chapter_Ing").Stretch().Text("", Tokens.SectionText, weight: 900, align: Anchor.Left).Fitted();
        display.Child("txt_Des").At(Anchor.TopLeft, left, -120).Size(words, 92).Text("", 38, Tokens.Ink.WithAlpha(0.8f), align: Anchor.TopLeft).Fitted(lines: true);
        panel.Child("txt_Progress").At(Anchor.BottomLeft, left, 88).Size(160, 52).Text("", 42, weight: 900, align: Anchor.Left);
        panel.Child("txt_Tips").At(Anchor.BottomRight, -Space, 88).Size(words - 180, 52).Text("", Tokens.CaptionText, Tokens.Soft, align: Anchor.Right).Fitted();
        var groove = panel.Child("Groove").At(Anchor.BottomLeft, left, 48).Size(words, BarHeight).Fill(Tokens.Line, BarHeight / 2);
        groove.Get<Image>()!.RaycastTarget = false;
        var bar = panel.Child("ProgressBar").At(Anchor.BottomLeft, left, 48).Size(words, BarHeight);
        var fill = bar.Child("Fill").At(Anchor.Left).Size(0, BarHeight).Fill(Tokens.Gold, BarHeight / 2);
        fill.Get<Image>()!.RaycastTarget = false;
        bar.With<SizeDeltaProgress>(p => p.Set(fill.Transform, BarHeight, words));

        // The way back stands where it does on every page.
        var back = panel.Child("BackBtnPanel");
        back.Child("BackBtn").RoundButton("ResArt/Image/Icons/caretLeft");
        return root.With<SceneLoadingPopup>(popup =>
        {
            popup.popupPanel = panel;
            popup.progress = root.With<LoadScript>().Get<LoadScript>();
            popup.cacheImage = image.Get<CacheImage>();
        });
    }

    /// <summary>A picture that is fetched when it is needed, in the middle of its parent.</summary>
    internal static SceneObject Picture(SceneObject parent, float width, float height)
    {
        var image = parent.Child("CacheImage").Size(width, height);
        var behind = image.Child("bg").Stretch().With<Image>(static i => i.RaycastTarget = false);
        var shown = image.Child("display").Stretch().With<RawImage>(static i => i.RaycastTarget = false);
        shown.With<CacheImageDefaultDisplay>(d => d._displayImage = shown.Get<RawImage>()!);
        return image.With<CacheImage>(c => (c.display, c.bg) = (shown.Get<CacheImageDefaultDisplay>(), behind.Get<Image>()));
    }
}
