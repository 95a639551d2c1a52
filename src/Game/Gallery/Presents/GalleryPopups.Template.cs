namespace QuietPieces.Game.Gallery;

/// <summary>Plain dialogs of the gallery.</summary>
internal static class GalleryPopupTemplates
{
    private const float ButtonWidth = 480;

    [Asset("Prefab/uGUI/Popup/RewardPicturePopup")]
    private static SceneObject RewardPicture()
    {
        const float picture = 640;
        var root = AlertTemplates.Dim("RewardPicturePopup", out var box);
        box.Size(820, 1028);
        var frame = box.Child("Panel").Stretch();
        var shadow = frame.Child("Shadow").Size(picture, picture).At(Anchor.Top, 0, -96).Shape(Tokens.Card, Tokens.HomeThumbnailCorner)
            .Shadow();
        CacheImage.Build(shadow.Child("CacheImage").Stretch(), Tokens.Line, Tokens.HomeThumbnailCorner);
        Cross(frame.Child("close"));
        Action(box.Child("watchAdBtn"), QelLanguage.GetTextWithId(700034, "Get it"));
        Action(box.Child("tryAgain"), QelLanguage.GetTextWithId(5001807, "Try again"));
        var loading = box.Child("loading").Size(ButtonWidth, Tokens.MainButtonHeight).At(Anchor.Bottom, 0, 70);
        loading.Child("Text").Stretch().Text("", Tokens.RowText, Tokens.Soft, 800).With(out Label text);
        loading.With<LoadingText>(l => l.text = text);
        return root;
    }

    [Asset("Prefab/uGUI/Jigsaw/JigsawReferralAlert")]
    [Asset("Prefab/uGUI_Pad/Jigsaw/JigsawReferralAlert")]
    private static SceneObject Referral()
    {
        var root = Question("JigsawReferralAlert", "PopupPanel", 5001808, "Looking for another one?",
            5001809, "Some faces are waiting for you.", out var box);
        Action(box.Child("Button"), QelLanguage.GetTextWithId(5001810, "Show me"));
        Cross(box.Child("close"));
        return root;
    }

    [Asset("Prefab/MyArtGuideAlert/MyArtGuideAlert")]
    private static SceneObject Guide()
    {
        var root = Question("MyArtGuideAlert", "Alert", 5001858, "This one has to wait",
            5001859, "The puzzles that you have begun are all here.", out var box);
        Action(box.Child("ConfirmButton"), QelLanguage.GetTextWithId(101001, "My Puzzles"));
        Cross(box.Child("Back"));
        return root;
    }

    private static SceneObject Question(string name, string panel, int title, string titleText, int line, string lineText,
        out SceneObject box)
    {
        var root = AlertTemplates.Dim(name, out box);
        box.Name = panel;
        box.Size(860, 600);
        box.Child("Title").Size(640, 100).At(Anchor.Top, 0, -110).Text(QelLanguage.GetTextWithId(title, titleText), 52, weight: 900)
            .Fitted();
        box.Child("Line").Size(700, 120).At(Anchor.Top, 0, -220)
            .Text(QelLanguage.GetTextWithId(line, lineText), Tokens.BodyText, Tokens.Soft).Fitted(lines: true);
        return root;
    }

    private static void Action(SceneObject button, string text) => button.MainButton(text, ButtonWidth).At(Anchor.Bottom, 0, 70);

    private static void Cross(SceneObject button) => button.RoundButton("ResArt/Image/Icons/x", 84, 40).At(Anchor.TopRight, -28, -28);
}
