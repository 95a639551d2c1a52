namespace QuietPieces.Game.Workbench;

/// <summary>The scenes of the story with all that can be repaired in them, and a way into each.</summary>
public sealed class StoryRoom : Room
{
    private const string Template = "Workbench/Story/Start";
    private const float BarHeight = 120;

    public override void Build(SceneObject page)
    {
        StartGame();
        if (MgrUI.instance.GetTopSlide() is { } here) here.GetPanel().Show();
        else MgrUI.instance.InitUI<StoryRoomPage>();
        page.With<Leaving>();
    }

    /// <summary>What the game's start does for pictures, themes and the story. Once in a run.</summary>
    internal static void StartGame()
    {
        if (QelXMaster.IsInitializeFinished) return;
        QelXMaster.SetConfigMapper(RowTypes.Config);
        QelXMaster.SetCmsMapper(RowTypes.Cms);
        QelXMaster.Initialize(null);
        CorePlayHelper.RegisterCorePlayLauncher(new JigsawCorePlayLauncher());
        JigsawDifficultyConfig.Instance.Init();
        MiniGameInit.Init();
        DataManager.Instance.Init(new RescueGameProvider());
        AudioManager.Instance.LoadResidentResources();
    }

    [Asset(Template)]
    private static SceneObject Build() => new SceneObject("Start").Stretch();

    private sealed class StoryRoomPage : BaseUI
    {
        private SceneObject? _list;

        public override PageSourceType GetPageName() => PageSourceType.Unknown;

        public override void OnCreated()
        {
            base.OnCreated();
            StaticResourceLoader.Load<SceneObject>(RescueHomePopups.Template)!.Clone(panel).Get<RescueHomePopups>()!.Init("workbench", null, null);
            QelEvent.Subscribe<BackToHomeSceneType>(MainStoryEventConst.ESceneClosed, Closed);
            ShowScenes();
        }

        protected override string GetPrefabPath() => Template;

        protected override void OnDestroy() => QelEvent.UnSubscribe<BackToHomeSceneType>(MainStoryEventConst.ESceneClosed, Closed);

        private void Closed(BackToHomeSceneType type) => ShowScenes();

        private void ShowScenes()
        {
            _list?.Destroy();
            var list = _list = panel.Child("Scenes").Stretch(new Edges(0, 0, 0, BarHeight));
            list.SiblingIndex = 0;
            list.Words($"{StarDataControl.GetStarCount()} stars", 52).Size(400, 80).At(Anchor.TopLeft, 0, -20);
            (string Name, Action Do)[] more =
            [
                ("Overlay", static () => SceneSwitch.Instance.Create(new SceneSwitchHandle { desc = "loading...", isAutoClose = true })),
                ("Film", static () => new StartVideo().ShowVideo(new StartVideoHandle { film = MadeFilm.Make() })),
                ("Alone", static () => MainStoryRepository.SceneBinder = new DefaultMainSceneBinder()),
            ];
            for (int i = 0; i < more.Length; i++)
            {
                list.Button(more[i].Name, 320, 80, more[i].Do, Tokens.Soft).At(Anchor.TopRight, -60 - (more.Length - 1 - i) * 340, -20);
            }

            for (int i = 0; i < DataManager.Instance.SceneMetas.Count; i++)
            {
                ShowScene(list, DataManager.Instance.SceneMetas[i], -130 - i * 440);
            }
        }

        private static void ShowScene(SceneObject list, SceneData scene, float y)
        {
            string title = $"{DataManager.Instance.GetSceneDataIndex(scene)} · {QelLanguage.GetTextWithId(scene.SceneRawMeta.Title)}";
            var card = list.Child($"Scene {scene.Id}").Wide(60, 420).CardLook();
            card.Transform.AnchoredPosition = new Vector2(0, y);
            card.Child("Title").At(Anchor.TopLeft, 40, -20).Size(900, 60).Text(title, Tokens.RowText, weight: 900, align: Anchor.Left);
            card.Button($"Open {scene.Id}", 260, 80, () => SceneLoadingPopup.ShowSceneLoadingPopup(scene)).At(Anchor.TopRight, -40, -16);
            foreach (var (i, action) in scene.Components.Index())
            {
                string state = action.IsFinish ? "repaired" : action.HasUnlocked ? "paid" : action.HasDisplayed ? "shown" : "";
                string line = $"{action.PsdId}  {QelLanguage.GetTextWithId(action.TextId)}  ·  {action.StarCount}  {state}";
                card.Child($"Item {action.PsdId}").At(Anchor.TopLeft, 40 + i % 2 * 680, -110 - i / 2 * 56).Size(660, 50)
                    .Text(line, Tokens.BodyText, action.IsFinish ? Tokens.Teal : Tokens.Ink, align: Anchor.Left);
            }
        }
    }

    /// <summary>The lowest page can't be closed, only hidden.</summary>
    internal sealed class Leaving : Component
    {
        protected override void OnDestroy() => MgrUI.instance.GetTopSlide()?.GetPanel().Hide();
    }
}
