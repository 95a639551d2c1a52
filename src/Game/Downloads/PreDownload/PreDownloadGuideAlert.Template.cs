namespace QuietPieces.Game.Downloads;

public sealed partial class PreDownloadGuideAlert
{
    private const string Path = "Prefab/PreDownload/PreDownloadGuideAlert";

    [Asset(Path)]
    private static SceneObject Template()
    {
        var root = AlertTemplates.Dim(nameof(PreDownloadGuideAlert), out var box);
        box.Name = "Alert";
        box.Size(860, 860);
        box.Child("Heart").Icon("ResArt/Image/PicturePopup/iconLikeFill", 170, Tokens.Coral).At(Anchor.Top, 0, -90);
        box.Child("Title").Size(720, 90).At(Anchor.Top, 0, -310).Text(QelLanguage.GetTextWithId(5001700, "Hearts for later"), 56, weight: 900).Fitted();
        box.Child("Line").Size(700, 200).At(Anchor.Top, 0, -410)
            .Text(QelLanguage.GetTextWithId(5001701, "Pictures with a heart are fetched while you play. They open at once, even without a network."), Tokens.BodyText + 2, Tokens.Soft)
            .Fitted(lines: true);
        box.Child("ConfirmButton").MainButton(QelLanguage.GetTextWithId(5001702, "Good"), 480).At(Anchor.Bottom, 0, 76);
        return root;
    }
}
