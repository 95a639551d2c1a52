namespace QuietPieces.Game.Tests;

/// <summary>
/// Somebody who plays on one save for years: a picture an evening or many, a long one beside them, repairs in the story, holidays. There is always a picture of the day,
/// what was reached stays, and nothing promises what isn't there.
/// </summary>
public sealed partial class RestlessLifeTests
{
    private const int Evenings = 12, LongLife = 500;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void EachEveningHasItsPicture(int seed) => new Life(seed, Evenings).Play();

    /// <summary>QUIET_PIECES_RESTLESS=60 plays for an hour, and QUIET_PIECES_RESTLESS=life:4711 lives one life again. Its save stays in artifacts/restless/life-4711.</summary>
    [Fact]
    public void AlsoForAsLongAsOneLikes() => Restless.ForAsLongAsOneLikes("life", static seed => new Life(seed, LongLife));

    private sealed partial class Life : Restless
    {
        private const float Patience = 30;
        private static readonly DateTime[] _firstDays = [new(2026, 12, 23), new(2026, 12, 31), new(2027, 1, 10), new(2027, 2, 27), new(2027, 6, 1), new(2027, 12, 30)];
        private static readonly string[] _answers =
        [
            "**/ClaimGift(Clone)/PopupPanel/ClaimButton", "**/ClaimGift(Clone)/PopupPanel/ClaimDoubleButton", "**/JigsawGuideAlert(Clone)/PopupPanel/Button",
            "**/BonusImage(Clone)/PopupPanel/Cancel", "**/JigsawProgressGift(Clone)/PopupPanel/Cancel",
        ];

        private readonly int _evenings;
        private readonly Hands _hands;

        /// <summary>On one evening. Who plays many has finished all after some weeks.</summary>
        private readonly int _most;
        private readonly bool _repairs, _isCalled;
        private PictureMeta? _asked;

        public Life(int seed, int evenings) : base("life", seed)
        {
            (_evenings, _most, _repairs, _isCalled) = (evenings, (seed % 3) switch { 0 => 1, 1 => 4, _ => 12 }, seed % 5 > 0, seed % 2 == 0);
            Slow = 1 / 15f;
            // The save of a long life stays: somebody may want to open it in the window.
            string? folder = evenings < LongLife ? null : Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../../restless", $"life-{seed}"));
            if (Directory.Exists(folder)) Directory.Delete(folder, true);
            Game = new HeadlessHost(new()
            {
                Start = Start, Seed = seed, DataDir = folder, Now = (evenings < LongLife ? _firstDays[0] : Any(_firstDays)).AddHours(19.5), Profile = seed % 4 < 2 ? ScreenProfile.Phone : ScreenProfile.Tablet,
            });
            _hands = new Hands(Step);
        }

        protected override HeadlessHost Game { get; }

        private static DailyPuzzleModelControl Calendar => DailyPuzzleModelControl.Instance;

        private static bool IsAtHome => MgrUI.instance is { inited: true, SlideCount: 1, PopCount: 0, IsMoving: false, CurTopSlide: JigsawHome }
            && !RescueGameEntranceEntryControl.IsAnyPopupOpen && !JigsawCorePlayLauncher.AreStarsFlying;

        protected override void PlayOn()
        {
            // Most lives are too short to see pictures come back.
            if (_evenings < LongLife && Seed % 2 == 0) FinishEveryPicture();
            for (int i = 0; i < _evenings; i++)
            {
                if (i > 0) Sleep();
                GoHome();
                LookAtTheEvening();
                Evening();
                LookBack();
                Count("evenings");
            }
        }

        protected override void Step()
        {
            base.Step();
            if (!MgrUI.instance.inited) return;
            foreach (var toast in MgrToast.instance.Layer.Children)
            {
                if (toast.Name.StartsWith("Toast", StringComparison.Ordinal)) _came.Add(toast.Find("Text")?.Get<Label>()?.Text ?? toast.Name);
            }

            // "There's news!" may come each hour, as long as something can be repaired.
            if (RescueGameEntranceEntryControl.IsBubbleInSight && _came.Add(News)) Expect(!DataManager.Instance.CheckAllSceneIsFinished(), "There are news of a story that is told");
        }

        private void Start()
        {
            ((FakePlatform)Platform.Shell).CanNotify = _isCalled;
            AppEntrance.Start();
        }

        private void FinishEveryPicture()
        {
            GoHome();
            foreach (var picture in QelPictureMetaMgr.instance.GetTestPictureMetas(1000))
            {
                picture.SetStatus(PaintStatus.FINISHED);
                picture.SetPaintFlag(PaintFlag.RequestPictureFinished, true);
            }

            Game.Quit();
            // From then on many a day has a picture that was no day's before.
            Game.Now = Game.Now.Date.AddDays(60).AddHours(19.5);
            Game.Restart();
        }

        /// <summary>Until the next evening, now and then until the next but one, and some weeks away.</summary>
        private void Sleep()
        {
            // Who was up at midnight has begun the day already.
            int days = Game.Now.Hour < 12 ? 0 : Chance(90) ? 1 : Chance(80) ? 2 : Random.Next(7, 40);
            Game.Quit();
            Game.Now = Game.Now.Date.AddDays(days).AddHours(19.5);
            Note($"the evening of {Game.Now:yyyy-MM-dd}");
            Game.Restart();
        }

        private void Evening()
        {
            int wish = Random.Next(1, _most + 1);
            if (Chance(4)) Game.Now = Game.Now.Date.AddDays(1).AddSeconds(-Random.Next(5, 90));
            if (_isCalled && Chance(15)) FollowAReminder();
            for (int i = 0; i < wish; i++)
            {
                if (i == 0 && Chance(95)) PlayToday();
                else if (!(Chance(40) ? GoOn() : Chance(30) ? PlayACard() : Chance(10) ? PlayAgain() : PlayFromTheWall()) && i > 0) break;
            }

            if (_repairs && Chance(12)) Repair();
        }

        /// <summary>By the home's card, or by that of the calendar.</summary>
        private void PlayToday()
        {
            // A new day is known within a second.
            Run(1.1f);
            var today = Calendar.TodayMeta!;
            if (Calendar.IsFinished(today)) return;
            var onHome = Chance(50) ? (Hands.Said("Play now") ?? Hands.Said("Continue"))?.GetInParents<TodayItem100NewPictureViewHolder>() : null;
            if (onHome is null) Tab(CanvasMain.TabType.Daily);
            int hints = Hints;
            Count(onHome is null ? "days by the calendar" : "days by the home's card");
            Lay(today.PictureMeta!, onHome?.Owner ?? Hands.Find("**/DailyPictureBanner(Clone)")!.Part<DailyPictureBannerItem>("Card").button);
            if (today.PictureMeta!.IsPictureFinished) LookAtGift(today, hints);
        }

        /// <summary>With what was left.</summary>
        private bool GoOn()
        {
            if (_left.Count == 0) return false;
            Tab(CanvasMain.TabType.MyArt);
            var cell = Hands.Seen("PictureEditItem").Find(static cell => PictureOf(cell) is { IsPictureFinished: false });
            if (cell is null) return false;
            Count("went on");
            Lay(PictureOf(cell)!, cell);
            return true;
        }

        private bool PlayFromTheWall()
        {
            Tab(CanvasMain.TabType.Today);
            for (int page = 0; page < 12; page++)
            {
                if (Hands.Seen("PictureItem").Find(static cell => cell.Parent!.Name != "Print" && PictureOf(cell) is { IsPictureFinished: false }) is { } cell)
                {
                    Count("from the wall");
                    Lay(PictureOf(cell)!, cell);
                    return true;
                }

                _hands.Wheel(new Vector2(Screen.Width, Screen.Height) / 2, -8);
                Run(0.4f);
            }

            LookAtTheEndOfTheWall();
            return false;
        }

        /// <summary>By its print. Until it is whole again its day isn't done: who says yes to that ends it.</summary>
        private bool PlayAgain()
        {
            Tab(Chance(50) ? CanvasMain.TabType.Today : CanvasMain.TabType.Daily);
            var cells = Hands.Seen("PictureItem").FindAll(static cell => cell.Parent!.Name != "Print" && PictureOf(cell) is { IsPictureFinished: true } picture && picture != Calendar.TodayMeta!.PictureMeta);
            if (cells.Count == 0) return false;
            var cell = Any(cells);
            _asked = PictureOf(cell)!;
            _hands.Click(cell);
            Await("print", static () => MgrUI.instance is { IsMoving: false } pages && pages.GetTopPopup() is JigsawWellDoneFinishedPage);
            Run(1);
            _hands.Click(Hands.Seen("Button").Find(static button => button.Parent?.Get<PicturePopupActionButton>()?.GetButtonType() == PicturePopupActionButtonType.Restart)!);
            Await("question", static () => !MgrUI.instance.IsMoving && Hands.CanTouch("**/ButtonH(Clone)/Button1"));
            Count("begun again");
            Lay(_asked, "**/ButtonH(Clone)/Button1", toItsEnd: true);
            return true;
        }

        /// <summary>A click does what the card says.</summary>
        private bool PlayACard()
        {
            Tab(CanvasMain.TabType.Today);
            _hands.Wheel(new Vector2(Screen.Width, Screen.Height) / 2, 100);
            Run(1.5f);
            if (Hands.Seen("Card(Clone)") is not { Count: > 0 } cards) return false;
            var card = Any(cards);
            string says = card.Find("Words/Button/Title3")?.Get<Label>()?.Text ?? "";
            Note($"card {card.Path} says {says}");
            _hands.Click(card);
            Await($"page behind the card \"{says}\"", static () => MgrUI.instance is { IsMoving: false } pages && (pages.SlideCount > 1 || pages.PopCount > 0 || CanvasMain.CurrentType != CanvasMain.TabType.Today));
            Count($"cards \"{says}\"");
            bool plays = MgrUI.instance.CurTopSlide is JigsawSelectDifficultyControl;
            Expect(plays == says is "Play now" or "Continue", $"The card says \"{says}\", and {string.Join(", ", MgrUI.instance.GetPageStacks())} came");
            GoHome();
            return true;
        }

        private static PictureMeta? PictureOf(SceneObject cell) => cell.GetInParents<PictureEditItem>()?.Meta ?? cell.GetInParents<PictureItem>()?.PictureMeta;

        private void Tab(CanvasMain.TabType tab)
        {
            // Something may come late, and lie over the tabs or over the page.
            for (int i = 0; i < 5 && (!IsAtHome || CanvasMain.CurrentType != tab); i++)
            {
                if (!IsAtHome) GoHome();
                if (CanvasMain.CurrentType != tab) _hands.Click(CanvasMain.GetMenuBtn(tab)!.Owner.Find("Touch")!);
                Run(0.7f);
            }
        }

        /// <summary>To its end, or as far as this evening goes.</summary>
        private void Lay(PictureMeta picture, object card, bool toItsEnd = false)
        {
            _asked = picture;
            var today = Calendar.TodayMeta!;
            string id = picture.GetID();
            Note($"plays {id}, which is {picture.PaintStatus}");
            QelPreferences.SetInt("JigsawDifficultPrefer", (int)(!toItsEnd && _left.Count < 4 && Chance(4) ? JigsawDifficulty.Count144 : JigsawDifficulty.Count16));
            int golden = StarDataControl.GetStarCount();
            _hands.Click(card);
            Await("choice of pieces", static () => MgrUI.instance is { IsMoving: false, PopCount: 0 } && Hands.CanTouch("**/BtnStart"));
            _hands.Click("**/BtnStart");
            Await("table", static () => MgrUI.instance is { IsMoving: false, PopCount: 0 } && PuzzleHand.Puzzle is not null);
            var puzzle = PuzzleHand.Puzzle!;
            Expect(puzzle.JigsawPictureMeta.PictureMeta == picture, $"{id} was asked for, and {puzzle.JigsawPictureMeta.PictureMeta.GetID()} came");
            LookAtTheTable(puzzle);
            Run(1);
            int goal = puzzle.PieceCount > 36 ? Math.Min(puzzle.PieceCount, puzzle.FinishedCount + 40) : !toItsEnd && Chance(6) ? puzzle.PieceCount / 2 : puzzle.PieceCount;
            for (int tries = 0; tries < 12 && PuzzleHand.Puzzle == puzzle && puzzle.FinishedCount < goal; tries++)
            {
                new PuzzleHand(_hands, Run).Place(goal - puzzle.FinishedCount, 0);
                if (MgrUI.instance.PopCount > 0) Answer();
            }

            if (puzzle.FinishedCount == puzzle.PieceCount) _lastPrint = Game.Now.Date;
            if (goal == puzzle.PieceCount) Await("print", static () => MgrUI.instance is { IsMoving: false, CurTopSlide: BasePicturePage });
            GoHome();
            LookAtWhatItBrought(puzzle, StarDataControl.GetStarCount() - golden, today);
        }

        private void Await(string what, Func<bool> comes)
        {
            for (double end = Clock.Real + Patience; !comes(); Step()) Expect(Clock.Real < end, $"No {what} came for {_asked?.GetID()}");
        }

        /// <summary>Answers what lies over the pictures, until nothing comes any more.</summary>
        private void GoHome()
        {
            double quiet = 0, end = Clock.Real + 3 * Patience;
            while (quiet < 1.2)
            {
                Expect(Clock.Real < end, "There is no way home");
                double at = Clock.Real;
                Step();
                quiet = IsAtHome ? quiet + Clock.Real - at : 0;
                if (quiet > 0 || !MgrUI.instance.inited || MgrUI.instance.IsMoving || JigsawCorePlayLauncher.AreStarsFlying || MgrUI.instance.SlideCount == 0) continue;
                Answer();
            }
        }

        private void Answer()
        {
            string name = Hands.Find("HouseCard(Clone)") is { ActiveInScene: true } ? "house card" : FirstSceneGuidePopup.HasAutoPop ? "poster" : MgrUI.instance.GetTopPopup()?.GetType().Name ?? "";
            Note($"answers {name}");
            if (name.Length > 0) _came.Add(name);
            // It is read first, and a card takes no click for some seconds.
            Run(Clock.Delta == 0 ? 5.2f : 1.5f);
            string? button = Array.Find(_answers, Hands.CanTouch);
            // Who leaves a puzzle that is nearly done is asked.
            if (button is not null) _hands.Click(button);
            else if (Hands.Said("Exit") is { } exit) _hands.Click(exit);
            else _hands.Key(Key.Escape);
            Run(0.5f);
            if (name != nameof(ClaimGift)) return;
            Await("end of the gift", static () => MgrUI.instance.PopCount == 0);
            // It is that of the last picture, though midnight came meanwhile.
            _gifts[_lastPrint] = _gifts.GetValueOrDefault(_lastPrint) + 1;
        }

        /// <summary>In frames that are as slow as all others.</summary>
        private new void Run(float seconds)
        {
            for (double end = Clock.Real + seconds - 0.01; Clock.Real < end;) Step();
        }
    }
}
