namespace QuietPieces.Game.Spare;

public sealed partial class PictureFinishingViewWithAD
{
    private const string Path = "Prefab/CorePlay/PicturePopup/PicturePopupViewWithAD";
    private const float TagHeight = 84, TagGap = 20, AboveTags = 24, LargestPrint = 0.92f, CardHeight = 1080;
    private const int MostTags = 3;

    /// <summary>As large as the room above the tags and the button.</summary>
    private static float Print
    {
        get
        {
            var style = FinishingViewWithADStyle.Current;
            float room = (style.BackPanelPos.Y - style.ContinueBtnPos.Y) * FinishingViewWithADStyle.Scale - TagHeight - 2 * AboveTags;
            return MathF.Min(LargestPrint, room / CardHeight);
        }
    }

    /// <summary>The themes of the picture, below it.</summary>
    private void ShowTags(List<CmsCategoryRawMeta> tags)
    {
        var row = Part<SceneObject>("ShowAnimationPanel/PlayHistoryBackPanelTag2/Tags");
        foreach (var tag in tags.Where(static tag => tag.Order != -1).Take(MostTags))
        {
            var pill = row.Child("Tag").Size(200, TagHeight).CardLook(TagHeight / 2).With<PressLook>();
            var text = pill.Child("Text").Stretch().Text(tag.GetName(), Tokens.BodyText, weight: 800).Part<Label>();
            pill.Transform.SetSizeDeltaX(text.PreferredWidth + 72);
            MgrInput.Get(pill).onClick = _ => ClickTag(tag);
        }
    }

    [Asset(Path)]
    private static SceneObject Template()
    {
        var root = new SceneObject("PicturePopupViewWithAD").Stretch().With<Image>(static i => (i.Color, i.Bleeds) = (Tokens.Paper, true));
        var content = root.Child("ShowAnimationPanel").Stretch();
        content.Child("TopBg").Size(Screen.Width, 620).At(Anchor.Top).Shape(Tokens.Gold.WithAlpha(0.35f)).With<Image>(static i => i.Bleeds = true);
        var place = content.Child("PlayHistoryBackPanelTag2").Size(1000 * Print, CardHeight * Print).At(Anchor.Top);
        JigsawWellDonePageView.BuildCard(place).Transform.LocalScale = new(Print);
        place.Child("Tags").Size(Screen.Width, TagHeight).At(Anchor.Bottom, 0, -TagHeight - AboveTags).With<HorizontalLayout>(static l => (l.Align, l.Spacing) = (Anchor.Center, TagGap));
        content.Child("ContinueBtn").MainButton(QelLanguage.GetTextWithId(104000, "Continue"), 620).At(Anchor.Top);
        content.Child("LogoImg").Icon("ResArt/Image/Other/imgLogo", 300, Color.White).At(Anchor.Bottom);
        var top = root.Child("PlayHistoryPanel").Stretch().Child("PlayHistoryTopImage").Stretch();
        foreach (var (i, (name, icon)) in new[] { ("SaveBtn", "iconSave"), ("ShareBtn", "iconShare") }.Index())
            top.Child(name).Size(Tokens.RoundButton, Tokens.RoundButton).At(Anchor.TopRight, -Tokens.PageMargin, -60 - i * (Tokens.RoundButton + 28))
                .Child("Button").RoundButton("ResArt/Image/PicturePopup/" + icon).At(Anchor.Center);
        return root;
    }
}
