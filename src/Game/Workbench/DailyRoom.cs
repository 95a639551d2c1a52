namespace QuietPieces.Game.Workbench;

/// <summary>Daily pictures as no setting of this product shows them: by weeks, today's card in a row of cards, and prayers.</summary>
public sealed class DailyRoom : Room
{
    private const int Prayed = 12;

    public override RoomGroup Group => RoomGroup.Days;

    public override IEnumerable<(string Name, Action Open)> Entries =>
    [
        ("Weeks", static () => DebugRoomPage.Open("Weeks", Weeks, RoomFit.Page)),
        ("Today's card in a row of cards", static () => DebugRoomPage.Open("Cards", Cards, RoomFit.Page)),
        ("New pictures", static () => MgrUI.instance.Push<DailyNewSlide>(null, new Dictionary<string, object?>())),
        ("Prayer calendar", static () => DebugRoomPage.Open("Prayer calendar", Calendar, RoomFit.Page)),
        ("A prayer is done", static () => MgrUI.instance.Push<DailyPrayerPopup>(null, (Action)(static () => { }), Prayed)),
    ];

    public override void Build(SceneObject page)
    {
        RoomWorld.StartGame();
        QelDBUtil.GetSqLiteConnection().CreateTable<DailyPicUserMeta>();
        if (!DailyPuzzleModelControl.Instance.Switch) DailyPuzzleModelControl.Instance.Init();
        base.Build(page);
    }

    private static void Weeks(SceneObject page)
    {
        page.WithSettings(("daily_pic_switch", "T"));
        StaticResourceLoader.Load<SceneObject>("Prefab/uGUI/PageDaily/PageDaily")!.Clone(page).With<PageDaily>().Active = true;
    }

    private static void Cards(SceneObject page)
    {
        // Some days have none.
        var today = DailyPuzzleModelControl.Instance.TodayMeta
            ?? new DailyPicMeta("", Clock.Now.Date, QelXMaster.GetRawMetas<CmsJigsawDailyPicRawMeta>()[0]);
        var card = DailyPuzzleTodayMeta.FindPrefab()!.Clone(page.Child("Days").Stretch().PageWide());
        card.Part<DailyPictureBanner>().onlyInitOne = false;
        card.Part<DailyPictureBanner>().SetMeta(new DailyPuzzleTodayMeta(today));
    }

    private static void Calendar(SceneObject page) =>
        StaticResourceLoader.Load<SceneObject>(DailyPrayerCalendarPage.PagePath)!.Clone(page).Active = true;
}
