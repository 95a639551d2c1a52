namespace QuietPieces.Game.Gallery;

internal static class TodayCategoryTemplate
{
    private const float BarHeight = 220;

    [Asset("Prefab/uGUI/Category/TodayCategorySlide")]
    private static SceneObject Page()
    {
        var page = new SceneObject("TodayCategorySlide").PicturePage();
        page.Child("Scroll View").Stretch(new Edges(0, 0, 0, BarHeight)).ScrollContent<ScrollRectFaster>(vertical: true);
        page.Child("Fade").FadeBelowBar(BarHeight);
        page.Child("Title").Size(_Global.CanvasWidth - 210 - Tokens.PageMargin, 120).At(Anchor.TopLeft, 210, -60)
            .Text("", Tokens.TitleText, weight: 900, align: Anchor.Left).Fitted();
        page.Child("BtnBack").RoundButton("ResArt/Image/Icons/caretLeft").At(Anchor.TopLeft, Tokens.PageMargin, -64);
        page.Child("RecycleBtnToTop").RoundButton("ResArt/Image/Icons/arrowUp").At(Anchor.BottomRight, -Tokens.PageMargin)
            .With<RecycleBtnToTop>();
        return page;
    }
}
