namespace QuietPieces.Game.Home;

/// <summary>Pages with one large picture, and what lies on them.</summary>
internal static class BigPictureTemplates
{
    private const string Common = "Prefab/uGUI/today/common/TodayItem";
    private const float HeartSize = 120, HeartIcon = 62;

    /// <summary>Above a picture, and from there to its themes.</summary>
    private const float Above = 30, BelowPicture = 33;

    /// <summary>What stands below a picture needs a finger's room on the small screen.</summary>
    private static float ChipHeight => _Global.IsPad ? 76 : 96;

    private static float ChipText => _Global.IsPad ? Tokens.BodyText : 44;

    public static float PictureSize => _Global.IsPad ? 1214 : 1030;

    /// <summary>From the upper edge of the page.</summary>
    public static Vector2 HeartPlace => new(PictureSize / 2 - 144, -Above - PictureSize + 144);

    [Asset(Common + "87")]
    private static SceneObject Names() => Page<TodayItem87>();

    [Asset(Common + "88")]
    private static SceneObject NamesAndCount() => Page<TodayItem88>();

    [Asset(Common + "86")]
    private static SceneObject RoundThemes() => Page<TodayItem86>();

    [Asset(Common + "200")]
    private static SceneObject Daily()
    {
        var page = Picture(out var item, out var badge);
        var foot = page.Find("Picture")!.Child("Cover").Size(PictureSize, 260).At(Anchor.Bottom).Shape(Color.Clear);
        foot.With<GradientUtil>(static g =>
            (g.topColor, g.bottomColor) = ((Color32)Tokens.Ink.WithAlpha(0), (Color32)Tokens.Ink.WithAlpha(0.7f)));
        foot.Child("Date").Size(700, 60).At(Anchor.BottomLeft, 56, 110)
            .Text("", Tokens.RowText, Color.White, 900, Anchor.Left).With(out Label date);
        foot.Child("Title").Size(700, 56).At(Anchor.BottomLeft, 56, 50)
            .Text("", Tokens.BodyText, Color.White.WithAlpha(0.85f), 700, Anchor.Left).With(out Label title);
        foot.Child("Weekday").Size(300, 80).At(Anchor.BottomRight, -56, 60).Shape(Color.White).With(out Image weekday);
        var button = page.Child("BtnDaily").At(Anchor.TopLeft, (_Global.CanvasWidth - PictureSize) / 2, -Above - PictureSize - BelowPicture)
            .Size(360, ChipHeight).Fill(Tokens.Line, ChipHeight / 2).With<PressLook>();
        button.Child("Text").Stretch().Text(QelLanguage.GetTextWithId(100103, "Daily"), ChipText, weight: 800);
        return page.With<TodayItem200>(p =>
        {
            (p._basePictureItem, p._completeIcon) = (item, badge);
            (p._date, p._title, p._weekday) = (date, title, weekday);
            (p._cover, p._button) = (foot.Part<Image>(), button);
        });
    }

    [Asset(TodayItem88Favorite.Template)]
    private static SceneObject Heart()
    {
        var heart = new SceneObject("Favorite").Size(HeartSize, HeartSize).At(Anchor.Top).CardLook(HeartSize / 2).With<PressLook>();
        heart.Transform.Pivot = new Vector2(0.5f);
        Image Icon(string name, string path) => heart.Child(name).Icon("ResArt/Image/PicturePopup/" + path, HeartIcon).Part<Image>();
        var (line, full) = (Icon("UnSelected", "iconLike"), Icon("Selected", "iconLikeFill"));
        return heart.With<TodayItem88Favorite>(f => (f._unSelectedImage, f._selectedImage, f._clickArea) = (line, full, heart));
    }

    /// <summary>Cut at its own edges, so that the words rise out of the foot of the picture.</summary>
    [Asset("Prefab/uGUI/Today/Common/TodayItem88FavoriteTips")]
    private static SceneObject Tips()
    {
        var tips = new SceneObject("FavoriteTips").Size(PictureSize, 110).At(Anchor.Top).With<RectMask>();
        var back = tips.Child("text_bg").Size(440, 110).At(Anchor.Top).With<CanvasGroup>(static g => g.TakesTouches = false);
        back.Child("Pill").Size(440, 84).At(Anchor.Top).Shape(Tokens.Ink.WithAlpha(0.95f), 42);
        back.Child("Text").Size(400, 84).At(Anchor.Top).Text("", 40, Color.White, 800).Fitted();
        return tips;
    }

    [Asset(Today87Tag.Template)]
    private static SceneObject Chip()
    {
        var chip = new SceneObject("Tag").Size(200, ChipHeight).At(Anchor.Left)
            .Fill(Tokens.Ink.WithAlpha(0.06f), ChipHeight / 2).With<PressLook>();
        chip.Child("Icon").Icon("ResArt/Image/PicturePopup/iconLike", 40).At(Anchor.Left, 24).With(out Image icon);
        chip.Child("Text").Stretch().Text("", ChipText, weight: 800).With(out Label text);
        return chip.With<Today87Tag>(t => (t._text, t._icon) = (text, icon));
    }

    private static SceneObject Page<T>() where T : TodayItem87, new()
    {
        var page = Picture(out var item, out var badge);
        var tags = page.Child("Tags").Size(PictureSize, ChipHeight)
            .At(Anchor.TopLeft, (_Global.CanvasWidth - PictureSize) / 2, -Above - PictureSize - BelowPicture);
        return page.With<T>(p =>
        {
            (p._basePictureItem, p._completeIcon) = (item, badge);
            (p._tagParent, p._back) = (tags.Transform, page.Find("Back")!);
        });
    }

    public static SceneObject Picture(out BasePictureItem item, out CompleteIcon badge)
    {
        float height = ((Today3Config)TodayPageConfig.Config).TodayVerticalItemHeight;
        var page = new SceneObject("Row").Size(_Global.CanvasWidth, height).At(Anchor.TopLeft);
        page.Child("Shadow").Size(PictureSize - 8, PictureSize - 8).Top(Above + 4).Shape(Tokens.Card, Tokens.CardCorner).Shadow();
        var picture = CacheImage.Build(page.Child("Picture").Size(PictureSize, PictureSize).Top(Above), Tokens.Line, Tokens.CardCorner);
        picture.With<Empty4Raycast>().With(out CacheImage image)
            .With(out item, i => (i._cacheImage, i._cacheImageDisplay) = (image, image.display));
        PictureItem.BuildComplete(picture.Child("Complete"));
        picture.Find("Complete")!.At(Anchor.TopRight, -36, -36).With(out badge);
        // The tip lies over the picture and below the heart.
        page.Child("Back").Size(PictureSize, PictureSize).Top(Above);
        return page;
    }
}
