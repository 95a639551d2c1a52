namespace QuietPieces.Game.Workbench;

/// <summary>Daily pictures as no setting of this product shows them: by weeks, and today's card in a row of cards.</summary>
public sealed class DailyRoom : Room
{
    private const string Template = "Workbench/Daily/Start";

    public override void Build(SceneObject page)
    {
        StoryRoom.StartGame();
        QelDBUtil.GetSqLiteConnection().CreateTable<DailyPicUserMeta>();
        if (!DailyPuzzleModelControl.Instance.Switch) DailyPuzzleModelControl.Instance.Init();
        if (MgrUI.instance.GetTopSlide() is { } here) here.GetPanel().Show();
        else MgrUI.instance.InitUI<DailyRoomPage>();
        page.With<StoryRoom.Leaving>();
    }

    [Asset(Template)]
    private static SceneObject Start() => new SceneObject("Start").Stretch();

    private sealed class DailyRoomPage : BaseUI
    {
        public override PageSourceType GetPageName() => PageSourceType.Unknown;

        public override void OnCreated()
        {
            base.OnCreated();
            QelXMaster.GetRawMeta<ConfigGameRawMeta>("daily_pic_switch")!.Value = "T";
            (string Name, Action Do)[] doors =
            [
                ("Weeks", static () => MgrUI.instance.Push<WeeksPage>()),
                ("Row of cards", static () => MgrUI.instance.Push<CardsPage>()),
                ("New pictures", static () => MgrUI.instance.Push<DailyNewSlide>()),
            ];
            for (int i = 0; i < doors.Length; i++) panel.Button(doors[i].Name, 700, 120, doors[i].Do).At(Anchor.Top, 0, -240 - i * 160);
        }

        protected override string GetPrefabPath() => Template;
    }

    private sealed class WeeksPage : BaseUI
    {
        public override PageSourceType GetPageName() => PageSourceType.PageDaily;

        protected override string GetPrefabPath() => "Prefab/uGUI/PageDaily/PageDaily";

        protected override bool initUI()
        {
            panel.With<PageDaily>();
            return base.initUI();
        }
    }

    private sealed class CardsPage : BaseUI
    {
        public override PageSourceType GetPageName() => PageSourceType.DailyPuzzle;

        public override void OnCreated()
        {
            base.OnCreated();
            if (DailyPuzzleModelControl.Instance.TodayMeta is not { } today) return;
            var card = DailyPuzzleTodayMeta.FindPrefab()!.Clone(panel);
            card.Part<DailyPictureBanner>().onlyInitOne = false;
            card.Part<DailyPictureBanner>().SetMeta(new DailyPuzzleTodayMeta(today));
        }

        protected override string GetPrefabPath() => Template;
    }
}
