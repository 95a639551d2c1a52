namespace QuietPieces.Game.Tests;

public sealed partial class RestlessLifeTests
{
    // What golden pieces are for.
    private sealed partial class Life
    {
        /// <summary>As many things as can be paid, in one visit.</summary>
        private void Repair()
        {
            if (DataManager.Instance.GetCurrentScene() is not { } scene || DataManager.Instance.CheckAllSceneIsFinished() || scene.GetCanLockItemCount(StarDataControl.GetStarCount()) <= 0) return;
            Tab(CanvasMain.TabType.Story);
            var chapters = new List<SceneListItem>();
            foreach (var root in Scene.Roots) root.GetInChildren(chapters);
            var chapter = chapters.Find(static cell => cell.Owner.ActiveInScene && cell.State is SceneListItemState.Started or SceneListItemState.Unlocking);
            Expect(chapter is not null, $"No chapter can be entered: {string.Join(' ', chapters.Select(static cell => cell.State))}");
            Note($"enters chapter {scene.Id}");
            _hands.Click(chapter!.helpBtn);
            Await("scene", static () => DataManager.Instance.CurrentSceneView is not null);
            while (Rests() && scene.GetCanLockItemCount(StarDataControl.GetStarCount()) > 0 && RepairOne(scene)) Count("repairs");
            LeaveTheStory();
        }

        /// <summary>Every word is heard, and the next thing waits. False: the chapter has ended.</summary>
        private bool Rests()
        {
            double end = Clock.Real + 4 * Patience;
            for (float quiet = 0; quiet < 1; quiet = Skip() && Hands.Seen("InteractionBubble(Clone)").Count > 0 && Hands.CanTouch("**/BackBtn") ? quiet + 0.5f : 0)
            {
                Expect(Clock.Real < end, "The story doesn't come to rest");
                if (DataManager.Instance.CurrentSceneView is null || Hands.CanTouch("**/Content/Button")) return false;
                Run(0.5f);
            }

            return true;
        }

        private bool RepairOne(SceneData scene)
        {
            int done = scene.FinishedItemCount(), golden = StarDataControl.GetStarCount();
            var prices = scene.Components.Where(static thing => !thing.HasUnlocked).Select(static thing => thing.StarCount).Append(0).ToHashSet();
            foreach (var bubble in Hands.Seen("InteractionBubble(Clone)"))
            {
                _hands.Click(bubble);
                for (double end = Clock.Real + 8; PuzzleHand.Puzzle is null && Clock.Real < end;) Step();
                if (PuzzleHand.Puzzle is not null) break;
                // It costs more than there is, and says so.
                _hands.Key(Key.Escape);
                Run(1);
            }

            if (PuzzleHand.Puzzle is not { } puzzle) return false;
            Run(1.5f);
            for (int tries = 0; tries < 12 && PuzzleHand.Puzzle == puzzle && puzzle.FinishedCount < puzzle.PieceCount; tries++)
            {
                new PuzzleHand(_hands, Run).Place(puzzle.PieceCount, 0);
                if (MgrUI.instance.PopCount > 0) Answer();
            }

            _lastPrint = Game.Now.Date;
            Await("repair", () => scene.FinishedItemCount() > done);
            int paid = golden - StarDataControl.GetStarCount();
            Expect(prices.Contains(paid), $"A repair cost {paid} golden pieces");
            return true;
        }

        /// <summary>False: there was something to hear or to see.</summary>
        private bool Skip()
        {
            if (MainStoryPopups.Shown<RepaireBuildShowPopup>() is not null) _hands.Click(new Vector2(Screen.Width, Screen.Height) / 2);
            else if (MainStoryPopups.Shown<SceneDialogPopup>() is not null) _hands.Key(Key.Escape);
            else return true;
            return false;
        }

        private void LeaveTheStory()
        {
            for (double end = Clock.Real + 3 * Patience; DataManager.Instance.CurrentSceneView is not null; Run(0.5f))
            {
                Expect(Clock.Real < end, "There is no way out of the story");
                if (!Skip()) continue;
                if (Hands.CanTouch("**/Content/Button")) _hands.Click("**/Content/Button");
                else if (Hands.CanTouch("**/BackBtn")) _hands.Click("**/BackBtn");
            }

            GoHome();
        }
    }
}
