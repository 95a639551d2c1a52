namespace QuietPieces.Game.Gallery;

/// <summary>The page of weeks and its rows.</summary>
internal static class PageDailyTemplates
{
    private const string Phone = "Prefab/uGUI/PageDaily/", Pad = "Prefab/uGUI_Pad/PageDaily/";
    private const float WeekHeight = 180;

    [Asset(Phone + "PageDaily")]
    private static SceneObject Page()
    {
        var page = new SceneObject("PageDaily").Stretch().PageWide();
        page.Active = false;
        page.Child("Scroll View").Stretch().ScrollContent<ScrollRectFaster>(vertical: true, cut: false);
        page.Child("Ends").Stretch().FadesIntoPage(PageSides.Ends);
        page.Child("RecycleBtnToTop").RoundButton("ResArt/Image/Icons/arrowUp").At(Anchor.BottomRight, -Tokens.PageMargin)
            .With<RecycleBtnToTop>();
        return page;
    }

    [Asset(Phone + "PageDailyTop")]
    [Asset(Pad + "PageDailyTop")]
    private static SceneObject Top()
    {
        const float pill = 124, wordWidth = 480, wordHeight = 96;
        float height = _Global.IsPad ? PageDailyTop.PadHeight : PageDailyTop.PhoneHeight, shown = height - 400;
        var row = new SceneObject("PageDailyTop").Row(height);
        // The middle of the picture, over the whole width of the window; it grows while the list is pulled down.
        var zoom = row.Child("Picture").Size(Screen.Width, shown).At(Anchor.Top).With<CategorySlideTopPicZoom>();
        (zoom.Transform.Pivot, zoom.Transform.AnchoredPosition) = (new Vector2(0.5f, 0), new Vector2(0, -shown));
        var window = zoom.Child("Window").Stretch().With<WindowWide>().With<RectMask>();
        float side = MathF.Max(shown, Screen.Width);
        var cell = window.Child("PictureItem").Size(side, side).With<Empty4Raycast>();
        CacheImage.Build(cell.Child("CacheImage").Stretch(), Tokens.Line).With(out CacheImage image);
        image.display!.Square = true;
        cell.With(out BasePictureItem item, b => (b._cacheImage, b._cacheImageDisplay) = (image, image.display));
        CoverLight.Build(cell.Child("Light"), image).With(out CoverLight light);
        zoom.Child("Edges").Stretch().With<WindowWide>().FadesIntoPage(PageSides.Ends);
        PictureItem.BuildComplete(row.Child("Complete"));
        row.Part<SceneObject>("Complete").At(Anchor.TopRight, -Tokens.PageMargin, -shown + 100);
        var hem = row.Child("Hem").Size(Screen.Width, 8).At(Anchor.Top, 0, -shown + 4).With<WindowWide>().Shape(Color.White).Part<Image>();
        var day = row.Child("Day").Size(wordWidth + 60, pill).At(Anchor.Top, 0, -shown + pill / 2).Shape(Color.White, pill / 2)
            .Part<Image>();
        day.Owner.Child("Word").Size(wordWidth, wordHeight).With(out Image word).LetsTouchesThrough();
        row.Child("Date").Size(Screen.Width - 2 * Tokens.PageMargin, 60).At(Anchor.Top, 0, -shown - pill / 2 - 14)
            .Text("", Tokens.RowText, Tokens.Soft, 800).With(out Label date);
        var week = Week(row.Child("Week"), out _, out _);
        return row.With<PageDailyTop>(t =>
        {
            (t.basePictureItem, t.completeIcon, t.weekInfoHelper) = (item, row.Part<CompleteIcon>("Complete"), week);
            (t.imgTopCover1, t.imgTopCover2, t.imgWeekday, t.textDate, t.light) = (day, hem, word, date, light);
        });
    }

    [Asset(Phone + "PageDailyWeekInfo")]
    private static SceneObject WeekInfo()
    {
        var row = new SceneObject("PageDailyWeekInfo").Row(PageDailyWeekInfo.Height);
        var week = Week(row.Child("Week"), out var title, out var progress);
        return row.With<PageDailyWeekInfo>(w => (w.weekInfoHelper, w.textTitle, w.weekProgressRectT) = (week, title, progress));
    }

    private static PageDailyWeekInfoHelper Week(SceneObject o, out Label title, out RectTransform progress)
    {
        const float height = 50, full = PageDailyWeekInfoHelper.ImgProgressLenIncomplete;
        o.Size(0, WeekHeight).At(Anchor.BottomLeft, 0, 20).Transform.AnchorMax = new Vector2(1, 0);
        const float padding = PageDailyWeekInfoHelper.ImgProgressTotalPadding / 2;
        o.Child("Time").Size(700, 50).At(Anchor.TopLeft, Tokens.PageMargin, -14).Text("", Tokens.BodyText, Tokens.Soft, 800, Anchor.Left)
            .With(out Label time);
        o.Child("Title").Size(900, 80).At(Anchor.TopLeft, Tokens.PageMargin, -64)
            .Text("", Tokens.SectionText, weight: 900, align: Anchor.Left).Fitted().With(out Label name);
        var block = o.Child("Progress").Size(full, height).At(Anchor.TopRight, -Tokens.PageMargin, -82);
        var frame = block.Child("Frame").Size(full, height).At(Anchor.Left).Shape(Tokens.Line, height / 2);
        var bar = frame.Child("Bar").Size(0, height - 2 * padding).At(Anchor.Left, padding).Shape(Tokens.Teal, height / 2 - padding);
        frame.Child("Done").Icon("ResArt/Image/Icons/check", 30, Color.Clear).With(out Image done);
        block.Child("Text").Stretch().Text("", Tokens.CaptionText, weight: 900).With(out Label count);
        (title, progress) = (name, block.Transform);
        o.With(out PageDailyWeekInfoHelper helper, h =>
        {
            (h.textWeekTime, h.textTitle, h.textProgress) = (time, name, count);
            (h.imgProgressFg, h.imgProgressDone) = (bar.Transform, done);
        });
        return helper;
    }

    [Asset(Phone + "PageDailyRowPicItem")]
    [Asset(Pad + "PageDailyRowPicItem")]
    private static SceneObject Days()
    {
        float height = _Global.IsPad ? PageDailyRowPicItem.PadRowHeight : PageDailyRowPicItem.PhoneRowHeight;
        return RowPictureItem.Build<PageDailyRowPicItem>(Columns.Least, height, static (row, cells, shadows) =>
        {
            (row._displayPictureItem, row.shadowBgList) = ([.. cells.Select(static c => c.Part<PictureItem>())], shadows);
            foreach (var cell in cells) MakePrint(row, cell);
        });
    }

    /// <summary>A print with its date below the picture.</summary>
    internal static void MakePrint(PageDailyRowPicItem row, SceneObject cell)
    {
        var (size, place) = (cell.Transform.Rect.Size, cell.Transform.AnchoredPosition);
        float foot = (row.GetSize(null) - size.Y) * 0.75f;
        var card = row.Owner.Child("Cover").Size(size.X, size.Y + foot).At(Anchor.TopLeft, place.X - size.X / 2)
            .Shape(Color.White, Tokens.HomeThumbnailCorner);
        card.SiblingIndex = row.shadowBgList.Count;
        card.Child("Date").Size(size.X - 48, foot).At(Anchor.BottomLeft, 28).Text("", Tokens.BodyText, align: Anchor.Left)
            .With(out Label date);
        row.imgCoverList.Add(card.Part<Image>());
        row.textDateList.Add(date);
    }
}
