namespace QuietPieces.Game.Finish;

public partial class PicturePopupActionButton
{
    public const string StoryPath = "Prefab/CorePlay/PicturePopup/PicturePopupActionButtonStory";
    private const float StoryDisc = 132;

    /// <summary>Below the words of a story there are no others: names come with the pointer.</summary>
    [Asset(StoryPath)]
    private static SceneObject StoryTemplate()
    {
        var root = new SceneObject("PicturePopupActionButtonStory").Size(StoryDisc, StoryDisc);
        root.Child("Panel").CardLook(StoryDisc / 2).Size(StoryDisc, StoryDisc).At(Anchor.Center);
        var icon = root.Child("IconImage").Size(62, 62).At(Anchor.Center).With<Image>(static i => i.RaycastTarget = false);
        var fill = root.Child("IconImageFill").Size(62, 62).At(Anchor.Center).With<Image>(static i => i.RaycastTarget = false);
        var text = root.Child("IconText").Size(260, 44).Text("", 32);
        text.Active = false;
        root.Child("Button").Stretch().With<Empty4Raycast>();
        return root.With<PressLook>().With<ToolName>().With<PicturePopupActionButton>(b =>
            (b.IconImage, b.IconImageFill, b.IconText) = (icon.Transform, fill.Transform, text.Transform));
    }
}
