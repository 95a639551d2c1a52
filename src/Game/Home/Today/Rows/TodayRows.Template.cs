namespace QuietPieces.Game.Home;

/// <summary>The rows of the feed.</summary>
internal static class TodayRowTemplates
{
    private const string Common = "Prefab/uGUI/today/common/TodayItem";
    private const float TagIcon = 152;

    /// <summary>As round as the pictures beside it.</summary>
    private const float TagCorner = 42;

    [Asset(Common + "130")]
    private static SceneObject Settings()
    {
        var row = Row(0);
        row.Child("BtnImage").RoundButton("ResArt/Image/Icons/gear").At(Anchor.TopRight, -Tokens.PageMargin, -46);
        return row.With<TodayItem130>();
    }

    [Asset(Common + "110")]
    private static SceneObject Date() => Date<TodayItem110>(MainPageStyle.TopDailyTextHeight);

    /// <summary>Its words reach below it, to the cards.</summary>
    [Asset(Common + "120")]
    private static SceneObject DateAboveCards() => Date<TodayItem120>(100);

    [Asset(Common + "45")]
    private static SceneObject Tags() => Row(268).With<TodayItem45>();

    [Asset("Prefab/uGUI/Today/Common/42/Today42Item")]
    private static SceneObject Tag()
    {
        var cell = TagCell("Today42Item");
        cell.Child("LoadingImage").Size(TagIcon, TagIcon).Top(0).With<Image>(i => i.RaycastTarget = false).With<Today42CacheLoading>().Active = false;
        CacheImage.Build(cell.Child("CacheImage").Size(TagIcon, TagIcon).Top(0).With<Empty4Raycast>());
        cell.Child("Text").Size(200, 48).Top(162).Text("", Tokens.CaptionText, weight: 800).Fitted(smallest: 22);
        return cell;
    }

    [Asset("Prefab/uGUI/Today/Common/42/Today42ItemSeeAll")]
    private static SceneObject AllTags()
    {
        var cell = TagCell("Today42ItemSeeAll");
        var disc = cell.Child("CacheImage").CardLook(TagCorner).Size(TagIcon, TagIcon).Top(0);
        disc.Child("Icon").Icon("ResArt/Image/Icons/caretRight", 60, Tokens.Teal);
        cell.Child("Text").Size(200, 48).Top(162).Text(QelLanguage.GetTextWithId(5000010, "See all"), Tokens.CaptionText, weight: 800).Fitted(smallest: 22);
        return cell;
    }

    [Asset(Common + "111")]
    private static SceneObject Title()
    {
        var row = Row(116);
        row.Child("Text").Size(_Global.CanvasWidth - 2 * Tokens.PageMargin, 90).At(Anchor.TopLeft, Tokens.PageMargin, 0).Text("", Tokens.SectionText, weight: 900, align: Anchor.Left).Fitted();
        return row.With<TodayItem111>();
    }

    [Asset("Prefab/uGUI_Pad/today/common/TodayItem72")]
    private static SceneObject PadPictures() => RowPictureItem.PadRow().With<TodayItem72>();

    [Asset(Common + "72")]
    private static SceneObject PhonePictures() => RowPictureItem.PhoneRow().With<TodayItem72>();

    [Asset(Common + "83")]
    private static SceneObject End()
    {
        const float height = 170;
        var row = Row(GoToGallery.IsThere ? height + GoToGallery.Height + 30 : height);
        row.Child("Text").Wide(Tokens.PageMargin, height).Text("", Tokens.BodyText, Tokens.Soft, 700);
        if (GoToGallery.IsThere) GoToGallery.Build(row.Child("BtnGallery"), "today").At(Anchor.Top, 0, -height + 20);
        return row.With<TodayItem83>();
    }

    private static SceneObject Date<T>(float height) where T : TodayDateRow, new()
    {
        var row = Row(height);
        row.Child("Text").Size(_Global.CanvasWidth - 2 * Tokens.PageMargin - Tokens.RoundButton - 24, 120)
            .At(Anchor.TopLeft, Tokens.PageMargin, -42).Text("", Tokens.TitleText, weight: 900, align: Anchor.Left).Fitted().With(out Label text);
        return row.With<T>(t => t.text = text);
    }

    private static SceneObject TagCell(string name) => new SceneObject(name).Size(184, 224).At(Anchor.TopLeft).With<Empty4Raycast>();

    private static SceneObject Row(float height) => new SceneObject("Row").Row(height);
}
