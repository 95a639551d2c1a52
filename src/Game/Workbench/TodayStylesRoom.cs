/*
 * Opens variants of the Today page that need a temporary setup. OpenStyle switches TodayPageConfig
 * for as long as its page lives, and Cards does the same with the banner rows; both register with
 * WhenGone to put things back. Rows needs no such step, as it makes its own metas for the codes in
 * SpareRows. Cards and Rows share Add, which creates the item for a row, places it and returns its
 * size.
 */
namespace QuietPieces.Game.Workbench;

/// <summary>The looks of the Today page that are switched off, a card of every type, and all rows that no feed has at present.</summary>
public sealed class TodayStylesRoom : Room
{
    private static readonly int[] SpareRows = [60, 61, 80, 81, 82, 95, 121, 62, 620, 70, 71, 710, 22, 90, 42, 44, 63, 83, 84];

    public override string Name => "Today styles";

    public override RoomGroup Group => RoomGroup.Home;

    public override IEnumerable<(string Name, Action Open)> Entries =>
    [
        ("Today style 2", static () => OpenStyle(2)),
        ("Today style 3", static () => OpenStyle(3)),
        ("Today style 4", static () => OpenStyle(4)),
        ("A card of each type in the carousel", static () => DebugRoomPage.Open("Cards", Cards, RoomFit.Page)),
        ("Rows that no feed has", static () => DebugRoomPage.Open("Rows", Rows, RoomFit.Page)),
    ];

    private static void OpenStyle(int style) => DebugRoomPage.Open("Today", page => Style(page, style), RoomFit.Tab);

    private static void Style(SceneObject parent, int style)
    {
        TodayPageConfig.Use(style);
        // After Use, because ForgetRows looks up the prefab in the config that is now in force.
        ForgetRows();
        // Here the order is the other way round: the rows are forgotten while the style's config
        // still names their prefab, and only then is the override taken away.
        parent.WhenGone(static () =>
        {
            ForgetRows();
            TodayPageConfig.Use(null);
        });

        // It wakes when it is complete.
        parent.Active = false;
        TodayPageTemplates.Build(parent);
        parent.Active = true;
    }

    /// <summary>They are made for one look.</summary>
    private static void ForgetRows()
    {
        // A prefab kept from another look would be used again, so it is dropped. Configs that
        // aren't a Today3Config leave the assets as they are.
        if (TodayPageConfig.Config is Today3Config config) Assets.Forget(TodayItemMeta.FindPrefab(config.TodayPrefabId)!);
    }

    /// <summary>Each type once. A row whose goal isn't there is left out, as on the home.</summary>
    private static void Cards(SceneObject parent)
    {
        (int Type, string Content)[] cards =
        [
            (1, "gallerytopic:22009"), (2, "todaysurveypage:1|1"), (3, "https://example.org"), (4, "gallerytopic:22005"),
            (5, "1037"), (6, "1"), (7, "Picture:1011_1012_1013"), (8, ""),
        ];
        // Each card becomes a banner row whose weight is its place in the list. Type 3 gets Id
        // 903, weight 2 and banner_4.jpg; types 6 and 7 share banner_1.jpg and a colour of their
        // own. The returned action takes the rows out again.
        var undo = QelXMaster.UseRows(cards.Select(static (card, i) => new CmsBannerRawMeta
        {
            Id = 900 + card.Type, BannerType = card.Type, JumpSubtype = 2, BannerSwitch = true, DisplayType = 3, StartTime = "1", EndTime = "7",
            Weight = i, Content = card.Content,
            Image = $"banner_{(card.Type is 6 or 7 ? 1 : card.Type + 1)}.jpg", HexColor = card.Type is 6 or 7 ? "#2A7F78" : "#E0D0C0",
            Title1 = "5002104", Title2 = "5002105", Title3 = "5002100",
        }), alone: true);
        // The rows are taken back before the refresh, or the controller would read the test rows
        // once more.
        parent.WhenGone(() =>
        {
            undo();
            TodayBannerController.Instance.RefreshData(true);
        });
        if (TodayBannerController.Instance.GetBannerList() is { } row) Add(parent, row, 0);
    }

    private static void Rows(SceneObject parent)
    {
        var content = parent.Child("List").Stretch().ScrollContent<ScrollRectFaster>(vertical: true);
        // Without a tag, or with one that has no list, the rows simply get no pictures.
        var pictures = TodayDataMgr.Instance.GetViewModel().TagItemMetas.FirstOrDefault()?.PicList ?? [];
        float y = 0;
        foreach (int code in SpareRows)
        {
            content.Words($"{code}", 44, Tokens.Soft, Anchor.Left).At(Anchor.TopLeft, Tokens.PageMargin, -y);
            int columns = _Global.IsPad ? 3 : 2;
            var row = new TodayItemMeta(code, null, 0) { Title = "100036", TodayName = "5000010" };
            // Take gives fewer when the list is short, while the loop below still adds a source
            // for each column.
            row.SetPicIds([.. pictures.Take(columns)]);
            for (int i = 0; i < columns; i++) row.ItemSources.Add(new ItemSource(PageSourceType.Today));
            // The code is written at y and its row starts 70 lower. With a row of 500 the first
            // stands at 70 and the next code at 570.
            y += 70 + Add(content, row, y + 70);
        }

        // Only the height changes; 200 stay free below the last row.
        content.Transform.SizeDelta = content.Transform.SizeDelta with { Y = y + 200 };
    }

    /// <summary>
    /// Expects a prefab for the row's UiType with a BaseTodayItem on it. y counts downwards from
    /// the parent's top, so it is negated for the position.
    /// </summary>
    private static float Add(SceneObject parent, TodayItemMeta row, float y)
    {
        var item = CanvasController.InstantiateGameObject(TodayItemMeta.FindPrefab(row.UiType)!, parent)!.Get<BaseTodayItem>()!;
        item.Transform.AnchoredPosition = new Vector2(0, -y);
        // The meta is set before the size is asked for, and Rows stacks the next row by the
        // result.
        return item.SetMeta(row).GetSize(row);
    }
}
