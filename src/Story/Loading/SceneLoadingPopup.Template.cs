namespace QuietPieces.Story;

public sealed partial class SceneLoadingPopup
{
    private const float Width = 1416, Height = 352, PictureWidth = 800, Space = 48, BarHeight = 28, Cross = 100, Over = 26;

    /// <summary>The card of a chapter, as the list of scenes has it, with a bar where its button would be.</summary>
    public static SceneObject Build(SceneObject parent)
    {
        var root = parent.Child(nameof(SceneLoadingPopup)).Stretch();
        root.Active = false;
        // Nothing behind the card can be clicked.
        root.With<Empty4Raycast>();
        var panel = root.Child("PopupPanel").Stretch();
        // On a phone's page it is smaller as a whole.
        panel.Transform.LocalScale = new(MathF.Min(1, (Screen.Width - 2 * Over - 40) / Width));
        var card = panel.Child("SceneListItem").Size(Width, Height).CardLook();
        var display = card.Child("SceneDisplay").Stretch();
        var picture = display.Child("SceneImage").Stretch().With<RectMask>(static m => m.Radius = Tokens.CardCorner);
        // As high as the card; the sides are cut.
        float wide = Height * 1416 / 680;
        var window = picture.Child("Window").Left(0).Size(PictureWidth, Height).With<RectMask>();
        var image = CacheImage.Build(window.Child("CacheImage")
            .Size(MathF.Max(wide, PictureWidth), Height * MathF.Max(1, PictureWidth / wide)), Tokens.Line);

        float left = PictureWidth + Space, words = Width - PictureWidth - 2 * Space;
        picture.Child("Img_TitleDi").At(Anchor.TopLeft, left, -40).Size(words, 80).Child("txt_Chapter_Ing").Stretch()
            .Text("", Tokens.SectionText, weight: 900, align: Anchor.Left).Fitted();
        display.Child("txt_Des").At(Anchor.TopLeft, left, -120).Size(words, 92)
            .Text("", 38, Tokens.Ink.WithAlpha(0.8f), align: Anchor.TopLeft).Fitted(lines: true);
        // On the card, counted from its middle.
        float middle = (left + words / 2) - Width / 2, low = -Height / 2 + 48;
        panel.Child("txt_Progress").At(Anchor.Center, middle - (words - 160) / 2, low + 66).Size(160, 52)
            .Text("", 42, weight: 900, align: Anchor.Left);
        panel.Child("txt_Tips").At(Anchor.Center, middle + 90, low + 66).Size(words - 180, 52)
            .Text("", Tokens.CaptionText, Tokens.Soft, align: Anchor.Right).Fitted();
        panel.Child("Groove").At(Anchor.Center, middle, low + BarHeight / 2).Size(words, BarHeight).Shape(Tokens.Line, BarHeight / 2);
        var bar = panel.Child("ProgressBar").At(Anchor.Center, middle, low + BarHeight / 2).Size(words, BarHeight);
        var fill = bar.Child("Fill").At(Anchor.Left).Size(0, BarHeight).Shape(Tokens.Gold, BarHeight / 2);
        bar.With<SizeDeltaProgress>(p => p.Set(fill.Transform, BarHeight, words));

        // On the corner of the card, as with other dialogs: at the page's own corner it would cover a title.
        panel.Child("BackBtnPanel").Size(Width, Height).Child("BackBtn").At(Anchor.TopRight, Over, Over)
            .RoundButton("ResArt/Image/Icons/x", Cross, 46);
        return root.With<SceneLoadingPopup>(popup =>
        {
            popup.popupPanel = panel;
            popup.progress = root.With<LoadScript>().Get<LoadScript>();
            popup.cacheImage = image.Get<CacheImage>();
        });
    }
}
