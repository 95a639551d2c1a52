using System.Globalization;

namespace QuietPieces.Game.Workbench;

/// <summary>The scenes of the story with all that can be repaired in them, a way into each, and what the story shows between them.</summary>
public sealed class StoryRoom : Room
{
    private const string Overlay = "story_transition_effect_switch";
    private const float PageComes = 0.5f;

    public override RoomGroup Group => RoomGroup.Story;

    public override IEnumerable<(string Name, Action Open)> Entries =>
    [
        ("Scenes, their overlay and opening film", () => DebugRoomPage.Open("Scenes", Build)),
        ("A scene, the overlay comes first", static () => Enter(overlayFirst: true)),
        ("A scene, the overlay comes last", static () => Enter(overlayFirst: false)),
        ("A scene is made ready", static () => DebugRoomPage.Open("A scene is made ready", MadeReady)),
        ("New Story Unlock", static () => MgrUI.instance.Push<StoryBookUnLockSlide>()),
        ("A scene is whole", static () => DebugRoomPage.Open("A scene is whole", static page => Card<SceneFinishPopup>(page, "Button"))),
        ("A scene is whole, with like", static () =>
            DebugRoomPage.Open("A scene is whole", static page => Card<SceneFinishPopupWithLickButton>(page, "ButtonBlue"))),
        ("New Items", static () => DebugRoomPage.Open("New Items", NewItem)),
        ("Golden pieces are missing", static () => DebugRoomPage.Open("Golden pieces", MissingPieces)),
        ("Next chapter as a pop-up", static () => DebugRoomPage.Open("Chapters", static page => Popup<SceneListPopup>(page))),
        ("Invitation into the first scene", static () => DebugRoomPage.Open("Invitation", static page => Popup<FirstSceneGuidePopup>(page))),
        ("Invitation to the picture story", static () => MgrUI.instance.Push<PopupStoryGuide>()),
    ];

    public override void Build(SceneObject page)
    {
        RoomWorld.Begin();
        AddPopups(page);
        SceneObject? list = null;
        void Show(BackToHomeSceneType type)
        {
            list?.Destroy();
            ShowScenes(list = page.Child("Scenes").Stretch());
        }

        var binder = MainStoryRepository.SceneBinder;
        page.WhenGone(() => MainStoryRepository.SceneBinder = binder);
        Show(BackToHomeSceneType.Default);
        QelEvent.Subscribe<BackToHomeSceneType>(MainStoryEventConst.ESceneClosed, Show);
        page.WhenGone(() => QelEvent.UnSubscribe<BackToHomeSceneType>(MainStoryEventConst.ESceneClosed, Show));
    }

    /// <summary>What the game's start does for pictures, themes and the story. Once in a run.</summary>
    internal static void StartGame() => RoomWorld.StartGame();

    /// <summary>Over the whole page, as on the home.</summary>
    private static RescueHomePopups AddPopups(SceneObject page)
    {
        var popups = CanvasController.InstantiateGameObject(StaticResourceLoader.Load<SceneObject>(RescueHomePopups.Template), page.Parent)!;
        var all = popups.Get<RescueHomePopups>()!;
        all.Init("workbench", null, null);
        page.WhenGone(popups.Destroy);
        return all;
    }

    /// <summary>The card stays: nothing is loaded behind it.</summary>
    private static void MadeReady(SceneObject page)
    {
        var card = AddPopups(page).popupSceneLoading!;
        Later.After(PageComes, () =>
        {
            if (!page.Alive()) return;
            // The last one is hardly ready yet.
            card.Show([DataManager.Instance.SceneMetas[^1]], static _ => Leave());
            card.progress!.Reset();
        });
    }

    private static void Popup<T>(SceneObject page) where T : PopupBase
    {
        AddPopups(page);
        page.Button("Again", 440, 120, Show);
        // The page has to stand before anything opens on it.
        Later.After(PageComes, () =>
        {
            if (page.Alive()) Show();
        });
        static void Show() => DataManager.Instance.MainStoryProvider.Show<T>([], null, null);
    }

    /// <summary>As it lies on the page of every scene.</summary>
    private static void Card<T>(SceneObject page, string button) where T : SceneFinishPopupBase
    {
        var card = OfScene<T>(page);
        card.Show([], null);
        // There is no scene to leave.
        MgrInput.Get(card.Owner.Find($"PopupPanel/SceneFinishAniControl/Content/{button}")!).onClick = static _ => Leave();
    }

    private static T OfScene<T>(SceneObject page) where T : PopupBase
    {
        var scene = StaticResourceLoader.Load<SceneObject>(MainStorySceneActions.MainStoryPrefabPath)!;
        var popup = CanvasController.InstantiateGameObject(scene.Find("ScenePage/" + typeof(T).Name), page.Parent)!.Get<T>()!;
        page.WhenGone(MainStoryPopups.Lend(popup));
        return popup;
    }

    private static void Leave() => MgrUI.instance.Pop<DebugRoomPage>();

    /// <summary>Any picture stands for the thing that was repaired.</summary>
    private static void NewItem(SceneObject page)
    {
        var thing = page.Child("Thing").Size(640, 640).With<RawImage>(static i => (i.Texture, i.RaycastTarget) = (RoomParts.Picture("1004"), false));
        OfScene<RepaireBuildShowPopup>(page).Show([thing.Get<RawImage>()!, (Action)(static () => { })], static _ => Leave());
    }

    private static void MissingPieces(SceneObject page)
    {
        var things = DataManager.Instance.GetCurrentScene()!.Components;
        var guide = OfScene<LockGuidePopup>(page);
        guide.Show([things.Index().MaxBy(static thing => thing.Item.StarCount).Index], static _ => Leave());
        MgrInput.Get(guide.Owner.Find("PopupPanel/Bg/JumpBtn")!).onClick = static _ => Leave();
    }

    /// <summary>The talk at the entrance comes again for the player.</summary>
    private static void Enter(bool overlayFirst)
    {
        var scene = DataManager.Instance.GetCurrentScene()!;
        var prefs = MainStoryRepository.PrefsApi;
        var undo = RoomParts.Settings((Overlay, "T"));
        // Each with what it counts as before anything is noted.
        (string Key, int Value)[] kept = [.. new[] { ("StoryEnterDialog", 0), ("RGVideo", 1) }
            .Select(note => (Key: string.Create(CultureInfo.InvariantCulture, $"{note.Item1}_{scene.Id}"), Unknown: note.Item2))
            .Select(note => (note.Key, prefs.GetInt(note.Key, note.Unknown)))];
        var loading = new SceneObject("Loading");
        var load = loading.Add<LoadScript>();
        load.StartLoading(scene, isPowerPlaySwitch: overlayFirst);
        OpenPages.ThenUndo(() =>
        {
            undo();
            // It waits for a scene that isn't wanted any more.
            if (IsLoading()) SceneSwitch.Instance.Destroy();
            loading.Destroy();
            foreach (var (key, value) in kept) prefs.SetInt(key, value);
        }, IsLoading);

        bool IsLoading() => load.State == LoadScriptState.Loading;
    }

    private static void ShowScenes(SceneObject list)
    {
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

        for (int i = 0; i < DataManager.Instance.SceneMetas.Count; i++) ShowScene(list, DataManager.Instance.SceneMetas[i], -130 - i * 440);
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

    /// <summary>The workbench's lowest page can't be closed, only hidden. The running game's isn't ours.</summary>
    internal sealed class Leaving : Component
    {
        protected override void OnDestroy()
        {
            if (Scene.Find("Workbench") is not null) MgrUI.instance.GetTopSlide()?.GetPanel().Hide();
        }
    }
}
