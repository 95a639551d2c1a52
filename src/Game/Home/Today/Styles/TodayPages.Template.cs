namespace QuietPieces.Game.Home;

/// <summary>The Today page in the look that was chosen. Of the others nothing is made.</summary>
internal static class TodayPageTemplates
{
    private const float NamesTop = 234, LogoTop = 60;

    /// <summary>By its name in the home.</summary>
    public static TabPageBase? Find(SceneObject home) => home.Find(NameOf(TodayPageConfig.Config.Style))?.Get<TabPageBase>();

    public static SceneObject Build(SceneObject home)
    {
        int style = TodayPageConfig.Config.Style;
        var page = home.Child(NameOf(style)).Stretch();
        switch ((TodayPageConfig.TodayStyle)style)
        {
            case TodayPageConfig.TodayStyle.Style2: Walls(page); break;
            case TodayPageConfig.TodayStyle.Style3: LargePictures(page, RoundThemes); break;
            case TodayPageConfig.TodayStyle.Style4: LargePictures(page, Names); break;
            default: Wall(page); break;
        }

        return page;
    }

    private static string NameOf(int style) => $"TodayPage{(style is >= 2 and <= 4 ? style : 1)}";

    private static void Wall(SceneObject page)
    {
        page.PageWide();
        page.Child("ScrollV").Stretch().ScrollContent<ScrollRectFaster>(vertical: true);
        ToTop(page);
        page.With<TodayPage1>();
    }

    private static SceneObject ToTop(SceneObject page) =>
        page.Child("RecycleBtnToTop").RoundButton("ResArt/Image/Icons/arrowUp")
            .At(Anchor.BottomRight, -Tokens.PageMargin).With<RecycleBtnToTop>();

    private static void LargePictures(SceneObject page, Func<SceneObject, BaseTodayScrollTag> bar)
    {
        var view = page.Child("Pager").Stretch();
        var content = view.ScrollContent<TodayPageScrollView>(vertical: false, cut: false);
        var tags = bar(page);
        page.With<TodayPage3>(p =>
        {
            (p._scroll, p._content, p._viewPort) = (view.Part<TodayPageScrollView>(), content.Transform, view.Find("Viewport")!.Transform);
            p._topTag = tags;
        });
    }

    /// <summary>What the pages scroll below. Empty it isn't there.</summary>
    private static SceneObject Bar(SceneObject page, float height)
    {
        // The large pictures stay in the middle.
        var bar = page.Child("Top").Wide(0, height).PageWide();
        bar.Child("Bg").Stretch().With<Image>(static i => i.Color = Tokens.Paper);
        bar.Child("Fade").FadeBelowBar(height);
        return bar;
    }

    private static BaseTodayScrollTag Names(SceneObject page)
    {
        var bar = Bar(page, 418);
        bar.Child("Piece").Size(96, 96).At(Anchor.TopLeft, Tokens.PageMargin - 6, -LogoTop - 8).Shape(Color.White).With(out Image logo);
        bar.Child("Name").Size(900, 112).At(Anchor.TopLeft, 158, -LogoTop)
            .Text("Quiet Pieces", Tokens.TitleText, weight: 900, align: Anchor.Left);
        var strip = bar.Child("Names").Wide(0, 120);
        strip.Transform.AnchoredPosition = new Vector2(0, -NamesTop);
        var content = strip.ScrollContent<ScrollRectFaster>(vertical: false);
        content.Child("SelectedBar").Size(88, 10).At(Anchor.BottomLeft, 0, 7).Shape(Tokens.Teal, 5).With(out Image mark);
        StripEdges.Build(bar, NamesTop, 120);
        bar.Child("Bold").Size(0, 0).Text("", Tokens.RowText, Color.Clear, 900).With(out Label bold);
        bar.Child("Regular").Size(0, 0).Text("", Tokens.RowText, Color.Clear, 800).With(out Label regular);
        bar.With(out Today48 tags, t =>
        {
            (t.content, t._selectedBar, t.logo) = (content.Transform, mark.Transform, logo);
            (t._calculateBoldText, t._calculateRegularText) = (bold, regular);
        });
        return tags;
    }

    private static BaseTodayScrollTag RoundThemes(SceneObject page)
    {
        var bar = Bar(page, Today47.Height);
        var strip = bar.Child("Themes").Stretch();
        var content = strip.ScrollContent<ScrollRectFaster>(vertical: false);
        content.Child("SelectedBar").Size(88, 10).At(Anchor.BottomLeft, 0, 22).Shape(Tokens.Teal, 5).With(out Image mark);
        StripEdges.Build(bar, 0, Today47.Height);
        bar.Child("Measure").Size(0, 0).Text("", Tokens.CaptionText, Color.Clear, 800).With(out Label measure);
        bar.With(out Today47 tags, t =>
        {
            (t.content, t._selectedBar, t._calculateText) = (content.Transform, mark.Transform, measure);
            t._scroll = strip.Part<ScrollRectFaster>();
        });
        return tags;
    }

    private static void Walls(SceneObject page)
    {
        page.PageWide();
        // The lists are cut below the bar, and stand where they stood however far it has gone.
        var mask = page.Child("Mask").Stretch().With<RectMask>();
        var view = mask.Child("Pager").Wide(0, _Global.CanvasHeight).With<CanvasHigh>();
        var content = view.ScrollContent<TodayPageScrollView>(vertical: false, cut: false);
        var top = page.Child("Top").Wide(0, 160);
        var strip = top.Child("Names").Wide(0, 160);
        (strip.Transform.AnchorMin, strip.Transform.AnchorMax, strip.Transform.Pivot) = (Vector2.Zero, Vector2.UnitX, new Vector2(0.5f, 0));
        strip.Child("Bg").Stretch().With<Image>(static i => (i.Color, i.Bleeds) = (Color.Clear, true)).With(out Image back);
        var names = strip.Child("Scroll").Stretch();
        var row = names.ScrollContent<VHScrollRect>(vertical: false);
        row.Child("SelectedBar").Size(88, 10).At(Anchor.BottomLeft, 0, 22).Shape(Tokens.Teal, 5).With(out Image mark);
        StripEdges.Build(strip, 0, 160);
        strip.Child("Fade").FadeBelowBar(160).Active = false;
        top.Child("CalculateText").Size(0, 0).Text("", 40, Color.Clear, 900).With(out Label measure);
        strip.With(out Today46 tags, t =>
        {
            (t.content, t._selectedBar) = (row.Transform, mark.Transform);
            t._scrollRect = names.Part<VHScrollRect>();
        });
        top.With(out TodayTop bar, t => (t._today46, t._calculateText, t._tagBg) = (tags, measure, back));
        var button = ToTop(page).Part<RecycleBtnToTop>();
        page.With<TodayPage2>(p =>
        {
            (p._scroll, p._content, p._viewPort) = (view.Part<TodayPageScrollView>(), content.Transform, view.Transform);
            (p._todayTop, p._mask, p.recycleBtnToTop) = (bar, mask.Transform, button);
        });
    }

    [Asset("Prefab/uGUI/today/TodayPage4/48Item")]
    private static SceneObject Name() => NameOf<TodayTagItem48>(Tokens.RowText);

    [Asset("Prefab/uGUI/today/TodayPage2/46/46Item")]
    private static SceneObject WallName() => NameOf<Item46>(40);

    private static SceneObject NameOf<T>(float size) where T : BaseTagItem, new()
    {
        var item = new SceneObject("Name").Size(100, 120).At(Anchor.Left);
        var area = item.Child("ClickScope").Stretch(new Edges(-30, 0, -30, 0)).With<Empty4Raycast>();
        item.Child("Text").Size(1000, 120).At(Anchor.Left).Text("", size, weight: 800, align: Anchor.Left).With(out Label text);
        return item.With<T>(i => (i.clickScope, i._text) = (area, text));
    }

    [Asset(Today47Adapter.Item)]
    private static SceneObject RoundTheme()
    {
        const float size = 152;
        var item = new SceneObject("Theme").Size(Today47.ItemSize, Today47.Height).At(Anchor.Left).With<Empty4Raycast>().With<PressLook>();
        CacheImage.Build(item.Child("Icon").Size(size, size).Top(54), Tokens.Line, size / 2).With(out CacheImage icon);
        item.Child("Text").Size(Today47.ItemSize - 16, 50).Top(216)
            .Text("", Tokens.CaptionText, weight: 800).Fitted(smallest: 24).With(out Label text);
        return item.With<Item47>(i => (i._icon, i._text, i._clickArea) = (icon, text, item));
    }

    [Asset(TodayPage3.Page)]
    private static SceneObject LargePicturePage()
    {
        var page = new SceneObject("TodayPageOne").Size(_Global.CanvasWidth, _Global.CanvasHeight).At(Anchor.TopLeft).With<CanvasHigh>();
        var content = page.ScrollContent<TodayVerticalScrollRect>(vertical: true, cut: false);
        return page.With<TodayVerticalViewPager>(p => (p._scroll, p._content) = (page.Part<TodayVerticalScrollRect>(), content.Transform));
    }

    [Asset(TodayPage2.Page)]
    private static SceneObject WallPage()
    {
        var page = new SceneObject("TodayCategory").Size(_Global.CanvasWidth, _Global.CanvasHeight).At(Anchor.TopLeft).With<CanvasHigh>();
        var content = page.ScrollContent<VHScrollRect>(vertical: true, cut: false);
        return page.With<TodayPageNewCategory>(p => (p._scroll, p._content) = (page.Part<VHScrollRect>(), content.Transform));
    }
}
