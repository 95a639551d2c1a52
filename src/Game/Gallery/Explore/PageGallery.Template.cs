namespace QuietPieces.Game.Gallery;

/// <summary>The gallery and its rows.</summary>
internal static class PageGalleryTemplate
{
    private const float TileWidth = Category49ViewHolder.Width - Category49ViewHolder.Gap, TileHeight = 300;
    private const float CardWidth = Style900Item.Width - Style900Item.Gap, CardHeight = 500;

    [Asset("Prefab/uGUI/PageGalleryNew/PageGallery1")]
    private static SceneObject Page()
    {
        var page = new SceneObject("PageGallery1").Stretch().PageWide();
        page.Child("Scroll View").Stretch().ScrollContent<ScrollRectFaster>(vertical: true, cut: false);
        page.Child("Ends").Stretch().FadesIntoPage(PageSides.Ends);
        page.Child("RecycleBtnToTop").RoundButton("ResArt/Image/Icons/arrowUp").At(Anchor.BottomRight, -Tokens.PageMargin)
            .With<RecycleBtnToTop>();
        return page;
    }

    [Asset("Prefab/uGUI/PageGalleryNew/ExploreTitle")]
    private static SceneObject ExploreTitle() => Title(256, 101000, "Explore", Tokens.TitleText, -100);

    [Asset("Prefab/uGUI/PageGallery/AllPicsText")]
    private static SceneObject AllPictures() => Title(99, 5001806, "All pictures", Tokens.SectionText, 20);

    [Asset("Prefab/uGUI/Category/CategoryBlank")]
    private static SceneObject Blank() => Row(0).With<PageGalleryViewHolder>();

    [Asset("Prefab/uGUI/Category/Category49/Category49")]
    private static SceneObject Themes()
    {
        var row = Row(Category49.Height);
        Heading(row, 5001801, "Themes", Tokens.SectionText, -60);
        var strip = Strip(row, -MainPageStyle.GalleryTopScrollPosY);
        return row.With<Category49>(r => r._scroll = strip.Part<VHScrollRect>());
    }

    [Asset("Prefab/uGUI/Category/Category49/Category49Item")]
    private static SceneObject ThemePair()
    {
        var pair = new SceneObject("Category49Item").Size(Category49ViewHolder.Width, Category49ViewHolder.Step * 2).At(Anchor.TopLeft);
        CategoryTile[] tiles = [Tile(pair, 0, 0), Tile(pair, 0, Category49ViewHolder.Step)];
        return pair.With<Category49ViewHolder>(h => h._tiles = tiles);
    }

    [Asset("Prefab/uGUI/PageGallery/Style/900/Style900")]
    private static SceneObject Collections()
    {
        var row = Row(Style900.Height);
        Heading(row, 0, "", Tokens.SectionText, -50, out var title);
        var strip = Strip(row, 186);
        var card = Card(row.Child("Card"));
        card.Active = false;
        return row.With<Style900>(r => (r._scrollRect, r._temp, r._title) = (strip.Part<VHScrollRect>(), card, title));
    }

    private static SceneObject Card(SceneObject card)
    {
        const float pill = 64;
        card.Size(Style900Item.Width, Style900.Height - 186).At(Anchor.TopLeft);
        var touch = card.Child("Touch").Size(CardWidth, CardHeight + 110).At(Anchor.TopLeft).With<Empty4Raycast>();
        var picture = Picture(card, CardWidth, CardHeight, 0.1f * CardWidth);
        card.Child("Count").Size(108, pill).At(Anchor.TopLeft, 24, -CardHeight + pill + 26).Shape(Tokens.Card, pill / 2)
            .Child("Text").Stretch(Edges.All(6)).Text("", Tokens.BodyText, weight: 900).Fitted().With(out Label count);
        var done = card.Child("Complete").Size(pill, pill).At(Anchor.TopLeft, CardWidth - pill - 24, -CardHeight + pill + 26)
            .Shape(Tokens.Teal, pill / 2).With(out CanvasGroup complete);
        done.Child("Tick").Icon("ResArt/Image/Icons/check", 36, Color.White);
        card.Child("Name").Size(CardWidth, 56).At(Anchor.TopLeft, 0, -CardHeight - 14).Text("", 40, weight: 900, align: Anchor.Left)
            .Fitted().With(out Label name);
        card.Child("Track").Size(Style900Item.BarWidth, 18).At(Anchor.TopLeft, 0, -CardHeight - 83).Shape(Tokens.Line, 9);
        var bar = card.Child("Bar").Size(0, 18).At(Anchor.TopLeft, 0, -CardHeight - 83).Shape(Tokens.Gold, 9);
        touch.SiblingIndex = 0;
        return card.With<Style900Item>(i =>
        {
            (i._cacheImage, i._title, i._progressText) = (picture, name, count);
            (i._progressFg, i.completeCanvasGroup) = (bar.Transform, complete);
        });
    }

    public static CategoryTile Tile(SceneObject parent, float left, float top)
    {
        var tile = parent.Child("Tile").Size(TileWidth, TileHeight + 60).At(Anchor.TopLeft, left, -top).With<Empty4Raycast>();
        var picture = Picture(tile, TileWidth, TileHeight, 0.16f * TileWidth);
        tile.Child("Name").Size(Category49ViewHolder.Width, 48).At(Anchor.Top, 0, -TileHeight - 12).Text("", Tokens.BodyText, weight: 800)
            .Fitted().With(out Label name);
        tile.With(out CategoryTile made, t => (t._icon, t._name) = (picture, name));
        return made;
    }

    /// <summary>On a ground of its own, whose shadow stays when the picture grows.</summary>
    private static CacheImage Picture(SceneObject parent, float width, float height, float radius)
    {
        parent.Child("Shadow").Size(width - 8, height - 8).At(Anchor.TopLeft, 4, -4).Shape(Tokens.Card, radius).Shadow();
        var picture = CacheImage.Build(parent.Child("CacheImage").Size(width, height).At(Anchor.TopLeft), Tokens.Line, radius);
        picture.Transform.Pivot = new Vector2(0.5f);
        picture.Transform.AnchoredPosition = new Vector2(width / 2, -height / 2);
        return picture.Part<CacheImage>();
    }

    /// <summary>From this distance below the top of its row on.</summary>
    internal static SceneObject Strip(SceneObject row, float top)
    {
        var strip = row.Child("Scroll View").Stretch(new Edges(0, 0, 0, top));
        strip.ScrollContent<VHScrollRect>(vertical: false, cut: false);
        StripEdges.Build(row, top, row.Transform.Rect.Height - top);
        return strip;
    }

    internal static SceneObject Row(float height) => new SceneObject("Row").Row(height);

    private static SceneObject Title(float height, int textId, string text, float size, float y)
    {
        var row = Row(height);
        Heading(row, textId, text, size, y);
        return row.With<PageGalleryViewHolder>();
    }

    private static void Heading(SceneObject row, int textId, string text, float size, float y) =>
        Heading(row, textId, text, size, y, out _);

    internal static void Heading(SceneObject row, int textId, string text, float size, float y, out LocalizationText title) =>
        row.Child("text").Size(Screen.Width - 2 * Tokens.PageMargin, 101).At(Anchor.TopLeft, Tokens.PageMargin, y)
            .With(out title, t => t.LocalizationID = textId == 0 ? "" : $"{textId}")
            .Text(QelLanguage.GetTextWithId(textId, text), size, weight: 900, align: Anchor.Left).Fitted();
}
