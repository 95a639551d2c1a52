namespace QuietPieces.Game.Gallery;

public sealed partial class DailyPrayerCalendarPage
{
    public const string PagePath = "Prefab/uGUI/DailyPrayer/DailyPrayerPage";
    private const float CardWidth = PrayerCandles.Width, CardHeight = 1464, Cell = 124, CellStep = 140, Left = 98;

    [Asset(PagePath)]
    private static SceneObject Template()
    {
        var page = new SceneObject("DailyPrayerPage").Stretch();
        // It is filled when somebody looks at it.
        page.Active = false;
        var card = page.Child("Calendar").Size(CardWidth, CardHeight).At(Anchor.Top, 0, -60).CardLook(Tokens.PopupCorner);
        // Narrow screens show the same card, smaller.
        card.Transform.LocalScale = new Vector2(MathF.Min(1, (_Global.CanvasWidth - 2 * 40) / CardWidth));
        var back = card.Child("BackButton").MainButton(QelLanguage.GetTextWithId(5002215, "To the pictures"), 800)
            .At(Anchor.Bottom, 0, -44 - Tokens.MainButtonHeight);
        return page.With<DailyPrayerCalendarPage>(p =>
        {
            (p._canlendarInfoGroup, p._backButton) = (card.Transform, back);
            Candles(card.Child("Candles").Size(CardWidth, PrayerCandles.Height).At(Anchor.Top), p);
            Month(card, p);
            Totals(card.Child("Totals").Size(CardWidth, 72).At(Anchor.Top, 0, -624), p);
            p._calendarItems = [.. Enumerable.Range(0, DailyPrayerPageController.Cells).Select(i =>
                PrayerCalendarItem.Build(card.Child("CalendarItem"), Cell)
                    .At(Anchor.TopLeft, Left + i % 7 * CellStep, -728 - i / 7 * CellStep).Get<PrayerCalendarItem>()!)];
        }).With<PageDailyPrayer>();
    }

    private static void Candles(SceneObject top, DailyPrayerCalendarPage page)
    {
        const float corner = Tokens.PopupCorner / CardWidth, margin = 116, height = 14;
        top.With(out page._topImage, static i =>
        {
            (i.Material, i.RaycastTarget) = (new Material("Rounded"), false);
            i.Material.Set("_RoundRadius", new Vector4(corner, corner, 0, 0));
        });
        var bar = top.Child("Progress").Size(CardWidth - 2 * margin, height).At(Anchor.Bottom, 0, 24)
            .Shape(Color.Parse("#3A1F12B0"), height / 2);
        page._progress = bar.Child("Fill").Stretch().Shape(Tokens.Gold, height / 2).Transform;
    }

    private static void Month(SceneObject card, DailyPrayerCalendarPage page)
    {
        page._leftButton = Way(card.Child("LeftButton"), "caretLeft").At(Anchor.TopLeft, Left, -488);
        page._rightButton = Way(card.Child("RightButton"), "caretRight").At(Anchor.TopRight, -Left, -488);
        card.Child("Date").Size(CardWidth - 2 * (Left + 140), 112).At(Anchor.Top, 0, -488).Text("", Tokens.SectionText, weight: 900)
            .Fitted().With(out page._dateText);
    }

    private static SceneObject Way(SceneObject button, string icon)
    {
        button.RoundButton("ResArt/Image/Icons/" + icon).Get<Image>()!.Color = Tokens.Paper;
        button.Get<SoftShadow>()!.Enabled = false;
        return button;
    }

    /// <summary>A flame and the days, a piece and the pieces, all in the middle.</summary>
    private static void Totals(SceneObject row, DailyPrayerCalendarPage page)
    {
        row.With<HorizontalLayout>(static l => (l.Spacing, l.Align) = (16, Anchor.Center));
        row.Child("Flame").Size(34, 50).With<RawImage>(static i => (i.Texture, i.RaycastTarget) = (PrayerCandles.Mark, false));
        page._totalDayText = Number(row, "Days", 5002213, "Days:");
        row.Child("Space").Size(36, 10);
        row.Child("Piece").Icon("ResArt/Image/Common/uiTabMyPuzzles", 52, Tokens.Teal);
        page._totalPuzzleText = Number(row, "Pieces", 5002214, "Pieces:");
    }

    private static Label Number(SceneObject row, string name, int text, string english)
    {
        // The word in front: it is right for every number.
        row.Child(name + "Text").Size(10, 72).Text(QelLanguage.GetTextWithId(text, english), 38, Tokens.Soft, 800)
            .With<FitToContent>(static f => f.Width = true);
        row.Child(name).Size(10, 72).Text("", 52, weight: 900).With<FitToContent>(static f => f.Width = true).With(out Label number);
        return number;
    }
}
