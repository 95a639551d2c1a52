/*
 * Shows what surrounds a puzzle: continue hints, the corner buttons, progress displays and the
 * loading views. The methods fill a stage and load their parts through Add. Corners touches the
 * player's music, so it records the state first and restores it when the stage goes. LoadingShow
 * is a page of its own that plays a made-up loading run and then closes itself.
 */
using QuietPieces.Game.Spare;
using System.Globalization;

namespace QuietPieces.Game.Workbench;

// What can lie around a puzzle.
public sealed partial class PlayRoom
{
    private static void ContinueButtons(SceneObject stage)
    {
        int times = 0;
        var said = Line(stage, "", 40).Part<Label>();
        var hint = new PaintContinueHint(Record(), stage);
        // Shared by both hints, so the count goes up whichever of them finishes.
        void GoOn() => said.Text = string.Create(CultureInfo.InvariantCulture, $"Went on {++times} times");
        stage.Button("Until a click", 560, 120, () => hint.CoverPage(GoOn)).At(Anchor.Top, 0, -140);
        stage.Button("Three seconds", 560, 120, () => hint.CoverPage(0, "It goes on by itself", GoOn)).At(Anchor.Top, 0, -290);
    }

    private static void Corners(SceneObject stage)
    {
        // Read before any button can change it; the cleanup below writes it back.
        bool isMusicOn = AudioManager.Instance.IsPlayerMusicOn();
        var music = RoomParts.Music();
        var table = stage.Child("Table").Stretch().Fill(JigsawSlide.TableColor).With<Image>(static i => i.Bleeds = true);
        var banner = Add(BannerADPanel.Template, table).Part<BannerADPanel>();
        banner.Init();
        // Only a table brings one. So much room it would take.
        banner.Transform.SizeDelta = new Vector2(0, LayoutInfoHelper.BottomAdHeight(true));
        banner.Owner.Child("Place").Stretch().Shape(Tokens.Line).With<Image>(static i => i.Bleeds = true).Child("Text").Stretch().Text("The banner's place", Tokens.BodyText, Tokens.Soft);

        var corners = new CorePlayButtonLayoutManager();
        // Takes the banner's height as it is now, so the banner must have its size before this
        // call, or the corner buttons would be laid out for another height.
        corners.Init(table, banner.Transform.Rect.Height, CorePlayButtonLayoutName.CorePlay, LayoutInfoHelper.MagnifierToolBuilder);
        stage.WhenGone(() =>
        {
            // The layout goes before the banner it was built around. The music switch is restored
            // before music() is called, since the sound button may have turned it off.
            corners.Destroy();
            banner.Release();
            AudioManager.Instance.SetMusicSwitch(isMusicOn);
            // The button has stopped it.
            music();
        });
        Add("Prefab/uGUI/Jigsaw/JigsawBackBtnPanel", table).Part<Widget.BackButton>().Init();
        Add(SoundButtonPanel.Template, table).Part<SoundButtonPanel>().Init();
        ShowBroom(table);
        var said = Line(table, "No loose piece lies here: the broom refuses", 400).Part<Label>();
        said.Color = Color.White;
        var locate = Add(LocatePanel.Template, table).Part<LocatePanel>();
        locate.Init();
        locate.AddClickListener(() => said.Text = "Back to the whole picture");
    }

    /// <summary>On the table a setting brings it.</summary>
    private static void ShowBroom(SceneObject table)
    {
        var tools = Add(JigsawToolBar.PathOf(0), table);
        // The whole tool bar is loaded just for its broom. Init runs while the bar still exists,
        // and the bar is removed after it.
        var broom = tools.Part<JigsawCleanButton>("CleanBtn");
        broom.Init();
        tools.Destroy();
    }

    private static void Progress(SceneObject stage)
    {
        const int total = 20;
        float[] presents = [0.25f, 0.5f, 0.75f];
        // One step short of a mark: 9 of 20 is 0.45, so the first click on "One more" reaches 0.5
        // and plays the gift animation.
        int count = 9;
        var displays = new List<TotalProgressScript>();
        foreach (var (i, style) in Enum.GetValues<ProgressStyle>().Index())
        {
            // Each style takes 380, with its caption 60 above its place: the second has them at
            // 580 and 640.
            var place = Below(stage.Child(style.ToString()).Wide(0, 340), 260 + i * 380);
            Line(stage, style.ToString(), 200 + i * 380);
            var tray = Below(place.Child("Tray").Wide(0, 60).Shape(Tokens.Card), 190);
            // The tray is handed to each display but is visible only for the one style.
            tray.Active = style == ProgressStyle.ProgressPanelBar;
            var display = TotalProgressScript.Create(style, place, tray)!;
            display.Init();
            display.InitGiftImage(presents, i == 2 ? TotalProgressScript.GiftIconType.Common : TotalProgressScript.GiftIconType.Gift);
            displays.Add(display);
        }

        void Show(int change)
        {
            // The old share must be worked out before count is overwritten in the same statement.
            // Clamping keeps count from 0 to 20, so a click at either end changes nothing.
            float before = (float)count / total, now = (float)(count = Math.Clamp(count + change, 0, total)) / total;
            foreach (var display in displays)
            {
                display.SetProgress(count, total);
                // Finds the mark crossed by this step. From 9 to 10, 0.45 < 0.5 and 0.5 >= 0.5
                // give index 1. A step back or of 0 gives -1. One step is 0.05 and the marks are
                // 0.25 apart, so no step crosses two.
                int passed = Array.FindIndex(presents, at => before < at && now >= at);
                if (passed >= 0 && display.giftImage is not null) display.ShowIconAnim(passed, () => display.Hide(passed, isFade: true));
                else display.SetGiftImageVisible(now);
            }
        }

        stage.Button("Back", 360, 110, () => Show(-1), Tokens.Soft).At(Anchor.Top, -200, -40);
        stage.Button("One more", 360, 110, () => Show(1)).At(Anchor.Top, 200, -40);
        // Brings the displays to the starting count; with a change of 0 no mark is crossed and no
        // animation plays.
        Show(0);
    }

    /// <summary>
    /// Gives a new instance below the parent, so changes to it don't touch the loaded template.
    /// </summary>
    private static SceneObject Add(string template, SceneObject parent) => CanvasController.InstantiateGameObject(StaticResourceLoader.Load<SceneObject>(template), parent)!;

    /// <summary>The view of a way into a puzzle, with nothing behind it.</summary>
    private sealed class LoadingShow : BaseUI
    {
        private const float Seconds = 2;

        /// <summary>
        /// The prefab path travels as the first push parameter, and GetPrefabPath reads it from
        /// there. The page therefore can't be pushed without it.
        /// </summary>
        public static void Open(string view) => MgrUI.instance.Push<LoadingShow>(null, view);

        public override UIType getUiType() => UIType.UITypePop;

        public override PageSourceType GetPageName() => PageSourceType.Loading;

        public override AnimationParams[] GetNormalAnimationParams(AnimationParams enter, AnimationParams exit) =>
            [AnimationParams.DefaultFadeAni(0.28f, 0.28f), AnimationParams.DefaultWaitAni(0, 0) with { ExitTime = 0.02f }];

        public override void OnCreated()
        {
            base.OnCreated();
            // The routine starts from the callback of Init, and on the view, not on this page.
            Part<LoadProcessViewBase>().Init(null!, view => view.StartRoutine(Load(view)));
        }

        protected override string GetPrefabPath() => (string)_param![0];

        private IEnumerator<Wait?> Load(LoadProcessViewBase view)
        {
            MgrInput.Get(view.BackButton).onClick = _ => MgrUI.instance.Pop(this, null);
            // Runs from 0 to 100 in eleven steps, each followed by 0.2 seconds, so about 2.2
            // seconds pass.
            for (int percent = 0; percent <= 100; percent += 10)
            {
                view.OnUpdateProgress(percent, force: false);
                yield return Wait.Seconds(Seconds / 10);
            }

            // From here the routine closes the page itself. With the back button off, a click
            // during the closing animation can't pop it as well.
            view.SetBackButtonEnable(false);
            yield return view.StartRoutine(view.GetEnterPlayAnim(null, null));
            MgrUI.instance.Pop(this, null);
        }
    }
}
