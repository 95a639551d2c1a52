namespace QuietPieces.Game.Tests;

/// <summary>
/// Somebody who never stays: opens a puzzle, leaves it in the middle and wants it back, by every way and before its page is gone; likes and saves a print, and is away.
/// A picture that took a click opens, with its pieces as they were left. What was liked is stored, and behind each click on Save comes a file.
/// </summary>
public sealed class RestlessVisitsTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void WhoComesBackFindsTheTable(int seed) => new Visitor(seed, visits: 12).Play();

    /// <summary>QUIET_PIECES_RESTLESS=60 plays for an hour, and QUIET_PIECES_RESTLESS=visits:4711 plays one evening again.</summary>
    [Fact]
    public void ForAsLongAsOneLikes() => Restless.ForAsLongAsOneLikes("visits", static seed => new Visitor(seed, visits: 60));

    private sealed class Visitor : Restless
    {
        private const float Patience = 20;
        private readonly int _visits;
        private readonly Hands _hands;

        /// <summary>Of each picture that was left in the middle: its cut, and the pieces in their places.</summary>
        private readonly Dictionary<string, (int Cut, int Home)> _left = [];
        private readonly HashSet<string> _liked = [];

        /// <summary>How many files there were at the last click on Save, and how often it was clicked.</summary>
        private int _filesBefore = -1, _saves;

        /// <summary>The one that took the last click.</summary>
        private PictureMeta? _asked;
        private Vector2 _place;
        private bool _hasComeBack;

        public Visitor(int seed, int visits) : base("visits", seed)
        {
            _visits = visits;
            Game = new HeadlessHost(new()
            {
                Start = AppEntrance.Start, Seed = seed, Now = new DateTime(2027, 1, 4, 19, 30, 0), Profile = seed % 3 == 0 ? ScreenProfile.Phone : ScreenProfile.Tablet,
            });
            _hands = new Hands(Step);
        }

        protected override HeadlessHost Game { get; }

        private static JigsawMetaMgr? Table => MgrUI.instance is { IsMoving: false, PopCount: 0, CurTopSlide: JigsawSlide { MetaMgr: { } puzzle } } ? puzzle : null;

        /// <summary>Of a picture that was finished before. That of a book is a page, and no pop-up.</summary>
        private static bool IsPrint => (MgrUI.instance.GetTopPopup() ?? MgrUI.instance.CurTopSlide)?.GetPageName() == PageSourceType.CompletePopup;

        private int Files => Directory.Exists(Game.Shell.PicturesFolder) ? Directory.GetFiles(Game.Shell.PicturesFolder, "*", SearchOption.AllDirectories).Length : 0;

        protected override void PlayOn()
        {
            Begin();
            for (int i = 0; GoesOn(i, _visits, _hasComeBack); i++)
            {
                if (Chance(3)) StartAgain();
                Knock();
                if (!Enter()) continue;
                if (IsPrint)
                {
                    Keep();
                    if (Chance(50)) BeginAgain();
                }

                if (Table is not null) Lay();
                Leave();
            }

            StartAgain();
            Count("evenings");
        }

        private void Begin()
        {
            Game.RunUntil(static () => Hands.Seen("PictureItem").Count > 0, 30);
            if (Seed % 4 > 0) Calm.Evening();
            QelPreferences.SetInt("JigsawDifficultPrefer", (int)JigsawDifficulty.Count36);
            PictureItemActions.AfterClick.Add((picture, _) => _asked = picture);
        }

        /// <summary>Clicks until a picture answers: on the page below while the table still leaves, in a list, on a card, in My Puzzles, in the calendar.</summary>
        private void Knock()
        {
            _asked = null;
            bool waits = Chance(60);
            if (waits) Run(Random.NextSingle() * 3);
            for (double end = Clock.Real + 60; _asked is null;)
            {
                Expect(Clock.Real < end, "No picture can be clicked");
                if (waits && !ChooseAPlace())
                {
                    Answer();
                    continue;
                }

                waits |= Chance(10);
                Note($"click at {_place}");
                _hands.Click(_place);
                Run(Random.NextSingle() * 0.3f);
            }

            // On a machine that stalls, the choice of pieces may be there before the second click, and takes it for one of its own.
            if (!Chance(40) || MgrUI.instance is { IsMoving: false, CurTopSlide: JigsawSelectDifficultyControl }) return;
            Note("twice");
            _hands.Click(_place);
            Count("double clicks");
        }

        /// <summary>False where something lies over the pictures.</summary>
        private bool ChooseAPlace()
        {
            if (MgrUI.instance is not { PopCount: 0, CurTopSlide: JigsawHome } || RescueGameEntranceEntryControl.IsAnyPopupOpen) return false;
            var tab = Any([CanvasMain.TabType.Today, CanvasMain.TabType.Daily, CanvasMain.TabType.MyArt]);
            if (Chance(50) && CanvasMain.GetMenuBtn(tab)!.Owner.Find("Touch") is { } touch)
            {
                Note($"{tab}");
                _hands.Click(RestlessTests.PlaceOf(touch));
                Run(Random.NextSingle() * 2);
            }

            if (Chance(20))
            {
                Note("wheel");
                _hands.Wheel(new Vector2(Screen.Width, Screen.Height) / 2, Random.Next(-9, 5));
                Run(Random.NextSingle());
            }

            var cells = Hands.Seen("PictureItem").Concat(Hands.Seen("PictureEditItem")).ToList();
            if (Chance(50) && Hands.Seen("Card(Clone)") is { Count: > 0 } cards)
            {
                Count("cards");
                cells = cards;
            }

            if (cells.Count > 0) _place = RestlessTests.PlaceOf(Any(cells));
            return true;
        }

        /// <summary>Whatever lies over the page.</summary>
        private void Answer()
        {
            bool asks = MgrUI.instance.GetTopPopup() is not BasePicturePage;
            if (asks && Chance(70) && RestlessTests.Buttons().FindAll(static o => o.Name.Contains("Button", StringComparison.Ordinal) || o.Name == "Cancel") is { Count: > 0 } buttons)
            {
                var button = Any(buttons);
                Note(button.Path);
                _hands.Click(RestlessTests.PlaceOf(button));
            }
            else
            {
                _hands.Key(Key.Escape);
            }

            Run(1);
        }

        /// <summary>From the click to the table, or to the print.</summary>
        private bool Enter()
        {
            LookAtWhatIsKept();
            string asked = $"{_asked!.GetID()}, which was {_asked.PaintStatus},";
            Note($"wants {asked}");
            if (Chance(10))
            {
                Run(Random.NextSingle() * 4);
                Note("second thoughts");
                _hands.Key(Key.Escape);
                return false;
            }

            for (double end = Clock.Real + Patience; ; Step())
            {
                Expect(Clock.Real < end, $"{asked} took the click, and never came");
                if (MgrUI.instance.IsMoving) continue;
                if (IsPrint) return true;
                if (MgrUI.instance is { PopCount: 0, CurTopSlide: JigsawSelectDifficultyControl } && Hands.CanTouch("**/BtnStart"))
                {
                    Run(Random.NextSingle());
                    _hands.Click("**/BtnStart");
                }
                else if (Table is { } puzzle)
                {
                    Look(puzzle);
                    return true;
                }
            }
        }

        /// <summary>From the print. It is asked, and then for the pieces.</summary>
        private void BeginAgain()
        {
            Run(0.1f);
            if (Buttons().Find(static o => TypeOf(o) == PicturePopupActionButtonType.Restart) is not { } restart) return;
            Note("begins again");
            _hands.Click(restart);
            Await("question", static () => !MgrUI.instance.IsMoving && Hands.CanTouch("**/ButtonH(Clone)/Button1"));
            Run(Random.NextSingle());
            _hands.Click("**/ButtonH(Clone)/Button1");
            _left.Remove(_asked!.GetID());
            if (Enter()) Count("begun again");
        }

        private void Await(string what, Func<bool> comes)
        {
            for (double end = Clock.Real + Patience; !comes(); Step()) Expect(Clock.Real < end, $"No {what} came");
        }

        private void Look(JigsawMetaMgr puzzle)
        {
            var record = puzzle.JigsawPictureMeta;
            Expect(record.PictureMeta == _asked, $"{_asked!.GetID()} was clicked, and {record.PictureMeta.GetID()} came");
            Count("tables");
            if (!_left.TryGetValue(_asked!.GetID(), out var left)) return;
            Count("tables again");
            _hasComeBack = true;
            Expect(left == (record.Difficult, puzzle.FinishedCount), $"{_asked!.GetID()} was left with {left}, and has {(record.Difficult, puzzle.FinishedCount)}");
        }

        private void Lay()
        {
            var puzzle = Table!;
            Run(Random.NextSingle());
            // From 80 % on leaving asks.
            new PuzzleHand(_hands, Run).Place(Chance(15) ? puzzle.PieceCount : Chance(15) ? 30 : Random.Next(4), 0.05f);
            if (Chance(20) && Hands.CanTouch("**/HintButton(Clone)")) _hands.Click("**/HintButton(Clone)");
            if (puzzle.FinishedCount + puzzle.FlyingHomeCount < puzzle.PieceCount) return;
            Await("print", static () => MgrUI.instance is { IsMoving: false, CurTopSlide: BasePicturePage });
            Keep();
        }

        /// <summary>As fast as people click.</summary>
        private void Keep()
        {
            Count("prints");
            Run(Random.NextSingle() * 3);
            for (int i = Random.Next(8); i > 0; i--)
            {
                // Of two clicks within a tenth of a second the game takes one, and nobody makes them on two buttons.
                Run(0.1f + Random.NextSingle() * 0.5f);
                if (Buttons() is { Count: > 0 } buttons) Press(Any(buttons));
            }
        }

        private static List<SceneObject> Buttons() => Hands.Seen("Button").FindAll(static o => o.Parent?.Get<PicturePopupActionButton>() is not null);

        private static PicturePopupActionButtonType TypeOf(SceneObject button) => button.Parent!.Part<PicturePopupActionButton>().GetButtonType();

        private void Press(SceneObject o)
        {
            var type = TypeOf(o);
            if (type == PicturePopupActionButtonType.Restart) return;
            Note($"{type}");
            int files = Files;
            _hands.Click(o);
            Count($"{type}");
            if (type == PicturePopupActionButtonType.Save) (_filesBefore, _saves) = (files, _saves + 1);
            if (type != PicturePopupActionButtonType.ThumbsUp) return;
            _liked.Add(_asked!.GetID());
            Expect(_asked.GetThumbsUpStatus() == 1, "A click on the heart counts for nothing");
        }

        private void LookAtWhatIsKept()
        {
            Expect(Files > _filesBefore, "A click on Save brought no file");
            Expect(Files <= _saves, $"{_saves} clicks on Save brought {Files} files");
            foreach (string id in _liked) Expect(PicturesGame.Registry.GetPictureMeta(id)!.GetThumbsUpStatus() == 1, $"The like for {id} is lost");
        }

        /// <summary>The way out, as often as it needs. The last step isn't waited for.</summary>
        private void Leave()
        {
            if (Table is { } puzzle) _left[_asked!.GetID()] = (puzzle.JigsawPictureMeta.Difficult, puzzle.FinishedCount + puzzle.FlyingHomeCount);
            else _left.Remove(_asked!.GetID());
            Note($"leaves {_asked!.GetID()}");
            for (double end = Clock.Real + 3 * Patience; MgrUI.instance.SlideCount > 1 || MgrUI.instance.PopCount > 0; Run(Random.NextSingle() * 0.4f))
            {
                Expect(Clock.Real < end, "There is no way home");
                // Who is asked whether to leave must say so.
                if (MgrUI.instance is { IsMoving: false, PopCount: > 0 }) Answer();
                else _hands.Key(Key.Escape);
            }
        }

        private void StartAgain()
        {
            Run(1);
            LookAtWhatIsKept();
            Note("restart");
            if (Chance(50)) Game.Kill();
            Game.Restart();
            Begin();
            LookAtWhatIsKept();
        }
    }
}
