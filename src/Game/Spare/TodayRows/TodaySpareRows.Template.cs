namespace QuietPieces.Game.Spare;

/// <summary>One way to build rows of words, and one for rows of pictures.</summary>
internal static class TodaySpareRowTemplates
{
    private const string Common = "Prefab/uGUI/today/common/TodayItem";

    [Asset(Common + "60")]
    private static SceneObject DateAndSettings()
    {
        var row = Date<TodayItem60>(328);
        row.Child("BtnImage").RoundButton("ResArt/Image/Icons/gear").At(Anchor.TopRight, -Tokens.PageMargin, -46);
        return row;
    }

    [Asset(Common + "82")]
    private static SceneObject DateAndWords()
    {
        var row = Date<TodayItem82>(MainPageStyle.TopDailyTextHeight);
        row.Child("Text0").Size(_Global.CanvasWidth - 2 * Tokens.PageMargin, 60).At(Anchor.TopLeft, Tokens.PageMargin, -170)
            .Text(QelLanguage.GetTextWithId(100036, "Daily Picks For You"), Tokens.RowText, Tokens.Soft, 800, Anchor.Left);
        return row;
    }

    [Asset(Common + "121")]
    private static SceneObject LowDate() => Date<TodayItem121>(95, 10);

    [Asset(Common + "61")]
    private static SceneObject Featured() => Words<TodayItem61>(MainPageStyle.DailyFeaturedTextHeight, 8);

    [Asset(Common + "80")]
    private static SceneObject Title() => Words<TodayItem80>(MainPageStyle.DailyFeaturedTextHeight, 0);

    [Asset(Common + "81")]
    private static SceneObject Room() => Row(34).With<TodayItem81>();

    [Asset(Common + "95")]
    private static SceneObject Category()
    {
        var row = Words<TodayItem95>(158, 40);
        row.Child("SeeAll").Size(260, 80).At(Anchor.TopRight, -Tokens.PageMargin, -46).With<Empty4Raycast>().With<PressLook>()
            .Child("Text").Stretch().Text(QelLanguage.GetTextWithId(5000010, "See all"), Tokens.BodyText, Tokens.Teal, 800, Anchor.Right);
        return row;
    }

    [Asset(Common + "42")]
    private static SceneObject Tags42() => Row(268).With<TodayItem42>();

    [Asset(Common + "44")]
    private static SceneObject Tags44() => Row(268).With<TodayItem44>();

    [Asset(Common + "63")]
    private static SceneObject Tags63() => Row(268).With<TodayItem63>();

    [Asset(Common + "62")]
    private static SceneObject Pictures62() => Pictures<TodayItem62>(512, 504);

    [Asset(Common + "620")]
    private static SceneObject Pictures620() => Pictures<TodayItem620>(676, 716);

    [Asset(Common + "70")]
    private static SceneObject Pictures70() => Pictures<TodayItem70>(507, 507);

    [Asset(Common + "71")]
    private static SceneObject Pictures71() => Pictures<TodayItem71>(338, 358);

    [Asset(Common + "710")]
    private static SceneObject Pictures710() => Pictures<TodayItem710>(676, 716);

    [Asset(Common + "22")]
    private static SceneObject New()
    {
        var row = Row(503);
        row.Child("Title").Size(900, 90).At(Anchor.TopLeft, Tokens.PageMargin, -20)
            .Text("", Tokens.SectionText, weight: 900, align: Anchor.Left);
        row.Child("See_All").Size(400, 90).At(Anchor.TopRight, -Tokens.PageMargin, -20)
            .Text("", Tokens.BodyText, Tokens.Teal, 800, Anchor.Right).Part<Label>().RaycastTarget = true;
        var strip = row.Child("Scroll_View").Row(TodayItem22.CellSize);
        strip.Transform.SetAnchoredPositionY(-140);
        strip.ScrollContent<VHScrollRect>(vertical: false);
        return row.With<TodayItem22>();
    }

    [Asset(Common + "90")]
    private static SceneObject Survey()
    {
        var row = Row(400);
        var back = row.Child("Back").Stretch(new Edges(Tokens.PageMargin, 20, Tokens.PageMargin, 20)).CardLook();
        var title = back.Child("TodayTitle")
            .Size(_Global.CanvasWidth - 4 * Tokens.PageMargin, 200).At(Anchor.TopLeft, Tokens.PageMargin, -10);
        title.Child("Name").Size(900, 60).At(Anchor.TopLeft).Text("", Tokens.BodyText, Tokens.Soft, 700, Anchor.TopLeft).With(out Label column);
        title.Child("Title").Size(_Global.CanvasWidth - 4 * Tokens.PageMargin, 120).At(Anchor.TopLeft)
            .Text("", Tokens.RowText, weight: 900, align: Anchor.TopLeft).With(out Label words, static l => l.Wrap = true);
        title.With<TodayTitle>(t => (t.column, t.title, t.top, t.bottom) = (column, words, _Global.IsPad ? 44 : 36, 0));
        back.Child("Progress").Size(200, 60).At(Anchor.BottomLeft, Tokens.PageMargin, 30)
            .Text("", Tokens.BodyText, Tokens.Soft, 800, Anchor.Left);
        back.Child("Reward").Size(200, 60).At(Anchor.BottomRight, -Tokens.PageMargin, 30)
            .Text("", Tokens.RowText, Tokens.Teal, 900, Anchor.Right);
        back.Child("Badge").Size(24, 24).At(Anchor.TopRight, -36, -36).Shape(Tokens.Coral, 12);
        return row.With<TodayItem90>();
    }

    [Asset("Prefab/uGUI/today/TodayPage3TodayItem85")]
    private static SceneObject ThumbsUp()
    {
        var page = BigPictureTemplates.Picture(out var item, out var badge);
        var picture = page.Find("Picture")!;
        picture.Child("New").At(Anchor.TopLeft).With<Image>(static i => i.RaycastTarget = false).With(out NewIcon fresh);
        PictureItem.BuildProgress(picture.Child("Progress"), Tokens.CardCorner);
        var button = page.Child("ColorNow").MainButton(QelLanguage.GetTextWithId(5002100, "Play now"), 460, height: 110)
            .At(Anchor.Top, 0, -BigPictureTemplates.PictureSize + 60);
        var heart = page.Child("ThumbsUp").Size(120, 120).At(Anchor.Top).CardLook(60);
        heart.Transform.Pivot = new Vector2(0.5f);
        heart.Transform.AnchoredPosition = BigPictureTemplates.HeartPlace;
        heart.Child("Outline").Icon("ResArt/Image/PicturePopup/iconLike", 62).With(out Image outline);
        heart.Child("Filled").Icon("ResArt/Image/PicturePopup/iconLikeFill", 62, Tokens.Coral).With(out Image filled);
        heart.Child("Sparks").With(out Particles sparks, static p => p.Style = Hearts(12, 90));
        heart.With(out TodayItem85ThumbsUp thumbs, t => (t._outline, t._filled, t._sparks) = (outline, filled, sparks));
        return page.With<TodayItem85>(p =>
        {
            (p._basePictureItem, p._completeIcon, p._newIcon) = (item, badge, fresh);
            (p._progressIcon, p._colorNow, p._thumbsUp) = (picture.Part<PictureProgressIcon>("Progress"), button, thumbs);
        });
    }

    /// <summary>Lies over the whole page, and lets everything through.</summary>
    [Asset("Prefab/uGUI/today/TodayPage3/ThumbsUpFullScreenEffect")]
    private static SceneObject Blush()
    {
        var all = new SceneObject("ThumbsUpFullScreenEffect").Stretch()
            .Shape(Tokens.Coral.WithAlpha(0)).With<Image>(static i => i.Bleeds = true);
        all.Child("Hearts").With(out Particles hearts, static p => p.Style = Hearts(40, 500));
        return all.With<ThumbsUpFullScreenEffect>(e => (e._image, e._hearts) = (all.Part<Image>(), hearts));
    }

    private static ParticleStyle Hearts(int count, float speed) => new()
    {
        Sprite = StaticResourceLoader.Load<Sprite>("ResArt/Image/Effect/heart"),
        Duration = 0.2f, Bursts = [(0, count)], Life = (0.6f, 1.2f),
        Speed = (speed / 2, speed), Size = (20, 44), Direction = 90, Spread = 360,
        ColorOverLife = [Tokens.Coral, Tokens.Coral.WithAlpha(0)],
    };

    private static SceneObject Row(float height) => new SceneObject("Row").Row(height);

    private static SceneObject Date<T>(float height, float top = 42) where T : TodayDateRow, new()
    {
        var row = Row(height);
        row.Child("Text").Size(_Global.CanvasWidth - 2 * Tokens.PageMargin - Tokens.RoundButton - 24, MathF.Min(120, height - top))
            .At(Anchor.TopLeft, Tokens.PageMargin, -top)
            .Text("", Tokens.TitleText, weight: 900, align: Anchor.Left).Fitted().With(out Label text);
        return row.With<T>(t => t.text = text);
    }

    private static SceneObject Words<T>(float height, float top) where T : TodayTitleRow, new()
    {
        var row = Row(height);
        row.Child("Text").Size(_Global.CanvasWidth - 2 * Tokens.PageMargin, 90).At(Anchor.TopLeft, Tokens.PageMargin, -top)
            .Text("", Tokens.SectionText, weight: 900, align: Anchor.Left).Fitted();
        return row.With<T>();
    }

    /// <summary>As many thumbnails as the screen has in a row, in a row of this height.</summary>
    private static SceneObject Pictures<T>(float phoneHeight, float padHeight) where T : TodayPictureRow, new()
    {
        var row = _Global.IsPad ? RowPictureItem.PadRow() : RowPictureItem.PhoneRow();
        row.Transform.SizeDelta = row.Transform.SizeDelta with { Y = _Global.IsPad ? padHeight : phoneHeight };
        return row.With<T>();
    }
}
