namespace QuietPieces.Game.Home;

/// <summary>The carousel: a frame that stands still, the cards that pass behind it, and a dot for each of them.</summary>
internal static class BannerTemplates
{
    public const string Card = "Prefab/uGUI/today/common/TodayItem100/";
    public const float CardHeight = 280;
    public const float PageCircleSize = 10;

    /// <summary>From the top of the row: the date reaches into it.</summary>
    private const float FrameTop = 84;
    private const float FrameTopBelowThemes = 50;
    private const float PictureRatio = 2124f / 420;
    private const float WordsLeft = 56;

    /// <summary>Of the card: the rest is left to its picture.</summary>
    private const float WordsWidth = 0.46f;
    private const float DotsHeight = 30;
    private const float PrintSize = 200;

    private const float PictureWidth = CardHeight * PictureRatio;

    /// <summary>On the canvas. In a wide window there are more of them, and wider ones.</summary>
    private static float CardWidth => _Global.CanvasWidth - 2 * Tokens.PageMargin;

    /// <summary>On a small screen the picture is wider than the card, and ends beyond it.</summary>
    private static float Beyond => _Global.IsPad ? 0 : PictureWidth - 110 - CardWidth;

    [Asset("Prefab/uGUI/today/common/TodayItem100")]
    private static SceneObject Row()
    {
        float top = MainPageStyle.Instance.IsBannerPosUnderTheTag ? FrameTopBelowThemes : FrameTop;
        var row = new SceneObject("Row").Row(top + CardHeight + 30);
        SceneObject Framed(string name) => row.Child(name).Size(CardWidth, CardHeight).Top(top);
        Framed("Frame").Shape(Tokens.Line, Tokens.CardCorner).Shadow(near: true);
        var view = Framed("Scroll View");
        view.ScrollContent<VHScrollRect>(vertical: false);
        view.Find("Viewport")!.With<RectMask>(static mask => mask.Radius = Tokens.CardCorner);
        var dots = row.Child("Progress").Size(100, DotsHeight).Top(top + CardHeight - DotsHeight - 12)
            .With<CanvasGroup>(static g => g.TakesTouches = false);
        dots.Child("Back").Stretch().Shape(Tokens.Ink.WithAlpha(0.42f), DotsHeight / 2);
        dots.Child("PageCircle").Size(PageCircleSize, PageCircleSize).Shape(Color.White, PageCircleSize / 2);
        dots.Child("CurrentPageCircle").Size(PageCircleSize + 4, PageCircleSize + 4).Shape(Color.White, PageCircleSize / 2 + 2);
        // For pages without a date of their own: above the card, however high that stands in its row.
        row.Child("TextDate").Size(CardWidth, 120).At(Anchor.TopLeft, Tokens.PageMargin, 58 + FrameTop - top)
            .Text("", Tokens.TitleText, weight: 900, align: Anchor.Left).Fitted().Active = false;
        return row.With<TodayItem100>();
    }

    [Asset(Card + nameof(Today100ItemModel.UiTypeEnum.NormalItem))]
    private static SceneObject Normal() => CardOf<TodayItem100NormalViewHolder>();

    /// <summary>Its own picture shows the garden as it was found. Every other place lies over that, and fades as it does.</summary>
    [Asset(Card + nameof(Today100ItemModel.UiTypeEnum.Place))]
    private static SceneObject Place()
    {
        const float width = PictureWidth * 2 / 3;
        var card = CardOf<TodayItem100PlaceViewHolder>();
        var place = card.Child("Place").Stretch().Shape(Color.White);
        place.SiblingIndex = card.Find("Words")!.SiblingIndex;
        // A wide part of the place, of which the card shows the middle.
        CacheImage.Build(place.Child("CacheImage").Size(width, width * PlacePicture.Height / PlacePicture.Width).At(Anchor.Right, Beyond));
        place.Child("Fade").Size(width * 0.4f + 2, CardHeight).At(Anchor.Right, Beyond - width * 0.6f).With<GradientImage>(static g =>
            (g.gradient, g.RaycastTarget) = (new([], [(0, 1), (0.2f, 0.9f), (0.5f, 0.5f), (0.8f, 0.1f), (1, 0)]), false));
        place.Hide();
        return card;
    }

    [Asset(Card + nameof(Today100ItemModel.UiTypeEnum.WithPicture))]
    private static SceneObject Picture() => CardOf<TodayItem100PictureViewHolder>();

    [Asset(Card + nameof(Today100ItemModel.UiTypeEnum.WithNewPicture))]
    private static SceneObject NewPicture() => CardOf<TodayItem100NewPictureViewHolder>();

    [Asset(Card + nameof(Today100ItemModel.UiTypeEnum.Survey))]
    private static SceneObject Survey()
    {
        var card = CardOf<TodayItem100SurveyViewHolder>();
        var words = card.Find("Words")!;
        words.Child("Progress").Size(160, 60).At(Anchor.BottomRight, -220, 40).Text("", Tokens.BodyText, Tokens.Ink, 800, Anchor.Right);
        words.Child("RewardCount").Size(160, 60).At(Anchor.BottomRight, -50, 40).Text("", Tokens.RowText, Tokens.Teal, 900, Anchor.Right);
        return card;
    }

    /// <summary>The picture of a card that isn't about its ground, as a print that was laid there.</summary>
    public static SceneObject Print(SceneObject card)
    {
        const float rim = 12;
        var print = card.Child("Print").At(Anchor.Right).Size(PrintSize + 2 * rim, PrintSize + 2 * rim).Shape(Tokens.Card, 18).Shadow();
        print.Transform.Pivot = new Vector2(0.5f);
        print.Transform.AnchoredPosition = new Vector2(-110 - PrintSize / 2 - rim, 0);
        print.Transform.LocalRotation = -4;
        var picture = PictureItem.Build(print, "PictureItem", PrintSize);
        picture.Find("New")!.Transform.LocalScale = new Vector2(0.6f);
        // Half as wide as other thumbnails: the bar would have no room beside the number.
        picture.Find("Progress/Content/Text")!.Transform.LocalScale = new Vector2(0.7f);
        var track = picture.Find("Progress/Content/Track")!.Transform;
        (track.OffsetMin, track.OffsetMax) = (new Vector2(86, 37), new Vector2(-20, 49));
        return print;
    }

    private static SceneObject CardOf<T>() where T : TodayItem100BaseViewHolder, new()
    {
        // The next card lies beside it.
        var card = new SceneObject("Card").Size(CardWidth, CardHeight).At(Anchor.Left).With<RectMask>();
        card.Child("CircleCover").Stretch().Shape(Color.Clear);
        // A wider card has more ground before its picture.
        CacheImage.Build(card.Child("CacheImage").Size(PictureWidth, CardHeight).At(Anchor.Right, Beyond));
        var words = card.Child("Words").Stretch().With<CanvasGroup>(static g => g.TakesTouches = false);
        // Long words reach into the picture, which then begins behind them.
        words.Child("Ground").Size(0, CardHeight).At(Anchor.Left).With<GradientImage>(static g =>
            (g.gradient, g.RaycastTarget) = (new([], [(0, 1), (0.75f, 0.9f), (0.85f, 0.5f), (0.95f, 0.1f), (1, 0)]), false));
        words.Child("Title1").Size(CardWidth * WordsWidth, 76).At(Anchor.TopLeft, WordsLeft, -40)
            .Text("", 54, weight: 900, align: Anchor.Left).Fitted();
        words.Child("Title2").Size(CardWidth * WordsWidth, 50).At(Anchor.TopLeft, WordsLeft, -111)
            .Text("", Tokens.BodyText, weight: 700, align: Anchor.Left).Fitted();
        var button = words.Child("Button").Size(260, 64).At(Anchor.TopLeft, WordsLeft, -178).Shape(Tokens.Card, 32).Shadow(near: true);
        button.Child("Title3").Stretch().Text("", Tokens.CaptionText, Tokens.TealDeep, 800);
        return card.With<Empty4Raycast>().With<T>();
    }
}
