namespace QuietPieces.Game.Tests;

public sealed partial class RestlessLifeTests
{
    // What holds on every evening.
    private sealed partial class Life
    {
        private const int Month = 30, EveryEvening = 10;
        private const string News = "news of the story";

        /// <summary>By what was just done.</summary>
        private static readonly string[] _earned = [nameof(ClaimGift), "ToastDailyTaskPicture(Clone)", News];

        /// <summary>When each picture was finished last.</summary>
        private readonly Dictionary<string, DateTime> _laid = [];

        /// <summary>Of each picture that was left in the middle: its pieces at home, its clock, and the golden pieces that it has brought.</summary>
        private readonly Dictionary<string, (int Home, int Seconds, int Golden)> _left = [];
        private readonly Dictionary<DateTime, (string Picture, bool Finished)> _days = [];
        private readonly Dictionary<string, int> _months = [];
        private readonly HashSet<DateTime> _played = [];
        private readonly Dictionary<DateTime, int> _gifts = [];

        /// <summary>By itself: on this evening, and on how many in a row.</summary>
        private readonly HashSet<string> _came = [];
        private readonly Dictionary<string, int> _inARow = [];
        private (int Golden, int Completed) _had = (-1, 0);
        private DateTime _lastPrint;
        private DateTime? _promised;

        private static int Hints => PropCountUpdaterManager.Instance.GetLocalPropCount(PropType.Fixed);

        private static (int Golden, int Completed) Has => (StarDataControl.GetStarCount(), QelDataReportSave.GetTotalCompleteCount());

        private void LookAtTheEvening()
        {
            var day = Game.Now.Date;
            Expect(Calendar.TodayMeta is { PictureMeta: not null }, "There is no picture of the day");
            var today = Calendar.TodayMeta!;
            string id = today.PictureMeta!.GetID();
            Expect(today.DateTime == day, $"The picture of the day is that of {today.DateTime:yyyy-MM-dd}");
            Expect(Calendar.IsFinished(today) == _played.Contains(day), $"{id} is {(_played.Contains(day) ? "done no more" : "done before it was played")}");
            if (_laid.TryGetValue(id, out var laid) && !_played.Contains(day))
            {
                Count("days whose picture came back");
                Expect((day - laid).Days >= Month, $"{id} was laid on {laid:yyyy-MM-dd}");
            }

            Expect(_had.Golden < 0 || _had == Has, $"Yesterday the player had {_had}, and has {Has}");
            LookAtDays();
            LookAtReminders();
            LookAtPromise();
        }

        private void LookBack()
        {
            LookAtDays();
            LookAtReminders();
            _had = Has;
            foreach (string name in _inARow.Keys.Except(_came).ToList()) _inARow.Remove(name);
            foreach (string name in _came)
            {
                Count(name);
                _inARow[name] = _inARow.GetValueOrDefault(name) + 1;
                Expect(_earned.Contains(name) || _inARow[name] < EveryEvening, $"{name} comes on every evening");
            }

            _came.Clear();
        }

        private void LookAtDays()
        {
            foreach (var (month, days) in Calendar.GetPicDictionary())
            {
                int done = Calendar.GetFinishedCount(month);
                Expect(done >= _months.GetValueOrDefault(month), $"{month} had {_months.GetValueOrDefault(month)} pictures that were done, and has {done}");
                _months[month] = done;
                foreach (var day in days)
                {
                    var now = (day.PictureMeta!.GetID(), Calendar.IsFinished(day));
                    Expect(!_days.TryGetValue(day.DateTime, out var was) || was == now || !was.Finished, $"{day.DateTime:yyyy-MM-dd} was {was} and is {now}");
                    _days[day.DateTime] = now;
                }
            }
        }

        private void LookAtTheTable(JigsawMetaMgr puzzle)
        {
            if (!_left.TryGetValue(_asked!.GetID(), out var left)) return;
            Count("tables again");
            int seconds = puzzle.JigsawPictureMeta.GetPlayedSeconds();
            // It runs from the first moment on.
            Expect(puzzle.FinishedCount == left.Home && seconds - left.Seconds is >= 0 and < 5, $"{_asked!.GetID()} was left with {left}, and has {(puzzle.FinishedCount, seconds)}");
        }

        private void LookAtWhatItBrought(JigsawMetaMgr puzzle, int golden, DailyPicMeta today)
        {
            string id = _asked!.GetID();
            var was = _left.GetValueOrDefault(id);
            golden += was.Golden;
            if (_asked.IsPictureFinished)
            {
                Count("pictures");
                Expect(golden == puzzle.PieceCount, $"The {puzzle.PieceCount} pieces of {id} brought {golden} golden ones");
                _left.Remove(id);
                // On the wall, too, lies that of the day. Midnight may have brought another one meanwhile.
                foreach (var day in (DailyPicMeta[])[today, Calendar.TodayMeta!]) if (day.PictureMeta == _asked) _played.Add(day.DateTime);
                _laid[id] = Game.Now.Date;
            }
            else
            {
                Count("left in the middle");
                Expect(golden <= puzzle.FinishedCount, $"{puzzle.FinishedCount} pieces of {id} brought {golden} golden ones");
                int seconds = puzzle.JigsawPictureMeta.GetPlayedSeconds();
                Expect(seconds >= was.Seconds, $"The clock of {id} stood at {was.Seconds} s, and stands at {seconds} s");
                _left[id] = (puzzle.FinishedCount, seconds, golden);
            }
        }

        /// <summary>Once, however much is played. What is earned right before midnight is paid then, and counts for neither day.</summary>
        private void LookAtGift(DailyPicMeta today, int hints)
        {
            if (!_gifts.ContainsKey(today.DateTime) && Hints == hints)
            {
                Await("gift", static () => MgrUI.instance.GetTopPopup() is ClaimGift);
                GoHome();
            }

            if (Game.Now.Date != today.DateTime) return;
            int earned = QuestSystem.Instance.Tasks.Count(static quest => quest.Status == RequestStatus.Claim);
            Expect(_gifts.GetValueOrDefault(today.DateTime) is > 0 and var came && came <= earned, $"{_gifts.GetValueOrDefault(today.DateTime)} gifts came, and {earned} were earned");
        }

        private void LookAtReminders()
        {
            foreach (var note in PushPlan.Read(Game.Shell.DataFolder).Notes.Where(note => note.Moment > Game.Now))
            {
                Count("reminders");
                Expect(PictureOf(note) is not { IsPictureFinished: true } picture, $"\"{note.Title}\" at {note.Time} calls to {PictureOf(note)?.GetID()}, which is finished");
            }
        }

        private static PictureMeta? PictureOf(PushNote note) =>
            note.Payload.Split('&').FirstOrDefault(static part => part.StartsWith("pic_id=", StringComparison.Ordinal)) is { } id ? QelPictureMetaMgr.instance.GetPictureMeta(id[7..]) : null;

        private void FollowAReminder()
        {
            if (PushPlan.Read(Game.Shell.DataFolder).Notes.FirstOrDefault(note => note.Moment <= Game.Now && note.Moment > Game.Now.AddDays(-1) && PictureOf(note) is not null) is not { } note) return;
            Note($"clicks \"{note.Title}\"");
            Game.Shell.Open(note.Payload);
            Await("offer", static () => MgrUI.instance is { IsMoving: false, PopCount: > 0 });
            Run(0.5f);
            Count("reminders that were followed");
            GoHome();
        }

        private void LookAtTheEndOfTheWall()
        {
            if (Scene.FindComponent<TodayItem83>() is not { Owner.ActiveInScene: true } end) return;
            bool promises = end.Part<Label>("Text").Text.Contains("New pictures", StringComparison.Ordinal);
            Count(promises ? "promises of new pictures" : "ends of the wall");
            if (promises) _promised ??= Game.Now.Date;
        }

        /// <summary>"Every few days" is a week at most.</summary>
        private void LookAtPromise()
        {
            if (_promised is not { } day || (Game.Now.Date - day).Days <= 7) return;
            Expect(QelGalleryDailyPicsMgr.Instance.GetDailyPicList().Exists(picture => string.CompareOrdinal(picture.UpdateDate, PictureDays.Text(day)) > 0), $"On {day:yyyy-MM-dd} the wall promised new pictures, and none came");
            _promised = null;
        }
    }
}
