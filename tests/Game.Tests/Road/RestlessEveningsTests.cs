namespace QuietPieces.Game.Tests;

/// <summary>
/// Somebody plays on the first evening, on the next and a week later, as fast as people do. Whatever comes without being asked for comes alone and into
/// an empty hand, not over a whole picture, not again to an empty chair, and no more often than each may.
/// </summary>
public sealed class RestlessEveningsTests
{
    [Fact]
    public void WhatComesByItselfDisturbsNobody()
    {
        var evenings = new Evenings(seed: 4, puzzles: 2, largest: 2);
        evenings.Play();
        // Nearly everything that ships: gifts, boxes, floating hints, tips, the poster.
        Assert.True(evenings.Seen.Count > 8, string.Join(", ", evenings.Seen));
    }

    /// <summary>QUIET_PIECES_RESTLESS=60 plays for an hour, and QUIET_PIECES_RESTLESS=evenings:4711 plays three evenings again.</summary>
    [Fact]
    public void NorForAsLongAsOneLikes() => Restless.ForAsLongAsOneLikes("evenings", static seed => new Evenings(seed));

    private sealed class Evenings : Restless
    {
        /// <summary>In seconds. News are told again after an hour. Who comes back at once finds them still there.</summary>
        private const double NewsLast = 6, NewsRest = 3590;
        private static readonly JigsawDifficulty[] _cuts = [JigsawDifficulty.Count36, JigsawDifficulty.Count64, JigsawDifficulty.Count144, JigsawDifficulty.Count256, JigsawDifficulty.Count400];
        private static readonly string[] _earned = ["ClaimGift", "quest toast", "JigsawGuideAlert"];
        private readonly int _puzzles, _largest;
        private readonly Hands _hands;

        private readonly Dictionary<string, double> _gone = [];

        /// <summary>How often on a date. One limit for a whole evening was wrong: at midnight hints, boxes and presents begin anew.</summary>
        private readonly Dictionary<(string Name, DateTime Day), int> _came = [];

        /// <summary>In sight by themselves.</summary>
        private List<string> _now = [], _before = [];
        private int _picture = 4;
        private double _newsAt;

        public Evenings(int seed, int puzzles = 5, int largest = 4) : base("evenings", seed)
        {
            (_puzzles, _largest) = (puzzles, largest);
            Game = new HeadlessHost(new()
            {
                Start = AppEntrance.Start, Seed = seed, Now = new DateTime(2027, 1, 4, 19, 30, 0), Profile = seed % 3 == 0 ? ScreenProfile.Phone : ScreenProfile.Tablet,
            });
            _hands = new Hands(Step);
        }

        public HashSet<string> Seen { get; } = [];

        protected override HeadlessHost Game { get; }

        protected override void PlayOn()
        {
            foreach (int days in new[] { 0, 1, 6 })
            {
                if (days > 0)
                {
                    Game.Now = Game.Now.Date.AddDays(days).AddHours(19.5);
                    Game.Restart();
                }

                // What was in sight when the game ended may come again at once.
                _gone.Clear();
                _now.Clear();
                _newsAt = double.NegativeInfinity;
                Await(static () => Hands.Seen("PictureItem").Count > 0, 30);
                Look(5);
                for (int i = 0; i < _puzzles; i++)
                {
                    LayAPuzzle();
                    LookAround();
                }

                Count("evenings");
            }
        }

        private void LayAPuzzle()
        {
            PictureMeta picture;
            do picture = PicturesGame.Picture(++_picture);
            while (picture.IsPictureFinished);
            var record = new JigsawPictureMeta(picture, new ItemSource(PageSourceType.Today));
            record.SetPictureDifficulty((int)_cuts[Random.Next(_largest + 1)]);
            PictureItemActions.PushToPaint(record);
            Await(static () => PuzzleHand.Puzzle is not null, 20);
            Look(2);
            var puzzle = PuzzleHand.Puzzle!;
            while (PuzzleHand.Puzzle == puzzle && puzzle.FinishedCount + puzzle.FlyingHomeCount < puzzle.PieceCount)
            {
                if (Chance(1) && MgrUI.instance is { PopCount: 0, IsMoving: false }) puzzle = LeaveAndComeBack(picture);
                // A look at the picture, a long thought, an empty chair, a hint, a piece that is carried about.
                if (Chance(1)) Click("**/ShowPictureButton");
                if (Chance(1.5f)) Look(90);
                if (Chance(0.5f)) Run(600);
                if (Chance(3)) Click("**/HintButton(Clone)");
                if (Chance(3)) Carry(puzzle, Chance(30) ? 80 : 5);
                Look(2 + 8 * Random.NextSingle());
                if (MgrUI.instance.PopCount == 0) new PuzzleHand(_hands, Run).Place(1, 1.5f);
            }

            Await(static () => MgrUI.instance is { CurTopSlide: not JigsawSlide, IsMoving: false }, 20);
            Look(6);
            for (int i = 0; MgrUI.instance.SlideCount > 1; i++)
            {
                Expect(i < 10, "There is no way home");
                _hands.Key(Key.Escape);
                Run(2);
            }
        }

        /// <summary>Whatever speaks to who left in the middle.</summary>
        private JigsawMetaMgr LeaveAndComeBack(PictureMeta picture)
        {
            // Escape closes the picture's window first, and from 80 % on leaving asks.
            for (int i = 0; MgrUI.instance.CurTopSlide is not JigsawHome; i++)
            {
                Expect(i < 5, "There is no way home");
                if (Hands.Said("Exit") is { } exit) _hands.Click(exit);
                else _hands.Key(Key.Escape);
                // A box that rises meanwhile doesn't hear Escape.
                Look(2);
            }

            Look(Random.Next(20));
            // What speaks to who left so early lies over the pictures until it is answered.
            while (MgrUI.instance is not { PopCount: 0, IsMoving: false }) Look(2);
            PictureItemActions.OnPictureClick(picture, new ItemSource(PageSourceType.Today), true, null);
            Await(static () => Hands.CanTouch("**/BtnStart"), 20);
            Run(0.5f);
            _hands.Click("**/BtnStart");
            Await(static () => PuzzleHand.Puzzle is not null && MgrUI.instance is { PopCount: 0, IsMoving: false }, 20);
            Count("came back");
            return PuzzleHand.Puzzle!;
        }

        private void LookAround()
        {
            Look(4);
            foreach (var tab in new[] { CanvasMain.TabType.Daily, CanvasMain.TabType.MyArt, CanvasMain.TabType.Today })
            {
                if (MgrUI.instance is { PopCount: 0, IsMoving: false } && !RescueGameEntranceEntryControl.IsAnyPopupOpen) _hands.Click(CanvasMain.GetMenuBtn(tab)!.Owner.Find("Touch")!);
                Look(3);
            }
        }

        /// <summary>With a mouse that isn't quite still. What comes is read, and answered.</summary>
        private void Look(float seconds)
        {
            for (; seconds > 0; seconds -= 2)
            {
                Run(MathF.Min(seconds, 2));
                if (Chance(30)) _hands.MoveTo(new Vector2(Random.Next(200, 900), Random.Next(400, 900)), 0.2f);
                while (_now.Exists(static name => name.EndsWith("Control", StringComparison.Ordinal) || name is "ClaimGift" or "JigsawGuideAlert" or "PopupStoryGuide" or "poster")) Answer(_now[0]);
            }
        }

        private void Answer(string name)
        {
            Run(4);
            string? button = name switch
            {
                "JigsawGuideAlert" => "**/JigsawGuideAlert(Clone)/PopupPanel/Button",
                "ClaimGift" => Hands.CanTouch("**/ClaimButton") ? "**/ClaimButton" : "**/ClaimDoubleButton",
                "BonusImageControl" => "**/BonusImage(Clone)/PopupPanel/Cancel",
                "JigsawProgressGiftControl" => "**/JigsawProgressGift(Clone)/PopupPanel/Cancel",
                _ => null,
            };
            if (button is null) _hands.Key(Key.Escape);
            else Click(button);
            Run(2);
        }

        /// <summary>A card that follows is looked at.</summary>
        private void Click(string path)
        {
            if (!Hands.CanTouch(path)) return;
            _hands.Click(path);
            Run(1);
            if (Hands.Find("HouseCard(Clone)") is not { ActiveInScene: true }) return;
            Run(5);
            _hands.Key(Key.Escape);
            Run(3);
        }

        private void Carry(JigsawMetaMgr puzzle, float seconds)
        {
            if (puzzle.StageControlLock || MgrUI.instance.PopCount > 0 || puzzle.Holder.GetAll().FirstOrDefault() is not { } pen) return;
            var from = pen.Container.Panel2ScreenPos(pen.LocalPos);
            _hands.Press(from);
            _hands.MoveTo(from + new Vector2(0, 300), 0.3f);
            for (; seconds > 0; seconds -= 2)
            {
                _hands.MoveTo(puzzle.Panel.Panel2ScreenPos(new Vector2(Random.Next(-300, 300), Random.Next(-300, 300))), 0.5f);
                Run(1.5f);
            }

            _hands.Release();
            Run(0.5f);
        }

        private void Await(Func<bool> test, float atMost)
        {
            for (float at = 0; !test(); at += HeadlessHost.StepSeconds)
            {
                Expect(at < atMost, "There is no way on");
                Step();
            }
        }

        protected override void Step()
        {
            base.Step();
            if (!MgrUI.instance.inited) return;
            (_before, _now) = (_now, _before);
            _now.Clear();
            _now.AddRange(Uninvited());
            if (_now.Count == 0 && _before.Count == 0) return;
            foreach (string gone in _before.Except(_now)) _gone[gone] = Clock.Real;
            foreach (string name in _now.Except(_before))
            {
                Seen.Add(name);
                Note(name);
                // A poster that came just as a picture was clicked waits below the table for the way back.
                Expect(_now.Count(static name => name != "poster" || MgrUI.instance.CurTopSlide is JigsawHome) < 2, "Two at once");
                Expect(!Input.Held, "Into a full hand");
                Expect(MgrUI.instance.CurTopSlide is not JigsawSlide { MetaMgr: { } puzzle } || puzzle.FinishedCount + puzzle.FlyingHomeCount < puzzle.PieceCount, "Over a whole picture");
                Expect(!_gone.TryGetValue(name, out double gone) || Input.LatestAt > gone, "Again to an empty chair");
                if (!_earned.Contains(name)) ExpectSeldom(name);
            }
        }

        private void ExpectSeldom(string name)
        {
            if (name == "bubble")
            {
                double since = Clock.Real - _newsAt;
                if (since < NewsLast) return;
                Expect(since > NewsRest, $"The same news after {since:0} s");
                _newsAt = Clock.Real;
            }
            else
            {
                var today = (name, Game.Now.Date);
                _came[today] = _came.GetValueOrDefault(today) + 1;
                // Where many pieces lie about, that is said again after an hour.
                Expect(_came[today] <= name switch { "Click to reset messy pieces" => 5, "floating hint" => 3, nameof(JigsawProgressGiftControl) => 2, _ => 1 }, $"{name} came {_came[today]} times in a day");
            }
        }

        private static IEnumerable<string> Uninvited()
        {
            foreach (var page in MgrUI.instance.GetPopupStacks())
            {
                if (page is ClaimGift or BonusImageControl or JigsawProgressGiftControl or PopupStoryGuide or JigsawGuideAlert) yield return page.GetType().Name;
            }

            if (FirstSceneGuidePopup.HasAutoPop) yield return "poster";
            // It leaves together with its table.
            if (FloatPropBase.IsFloatPropShowing() && MgrUI.instance.CurTopSlide is JigsawSlide) yield return "floating hint";
            foreach (var toast in MgrToast.instance.Layer.Children)
            {
                if (toast.Name == "ToastDailyTaskPicture(Clone)") yield return "quest toast";
                else if (toast.Name == "ToastCommonHint(Clone)") yield return toast.Part<Label>("Text").Text;
            }

            if (MgrUI.instance.CurTopSlide is JigsawHome && RescueGameEntranceEntryControl.GetTopEntrance<EntranceIconBase>() is { IsBubbleInSight: true }) yield return "bubble";
        }
    }
}
