namespace QuietPieces.Game.Tests;

/// <summary>A power cut, or a process that is killed, between the click on a hint and the end of what it does.</summary>
public class CutOffTests
{
    private static int Hints => AccountSystemManager.Instance.GetUserProfileIntValue("props_count");

    /// <summary>Cut off at any moment, a hint is there with its pieces still to be placed, or it is spent and they are home.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AHintAndItsPiecesHaveOneFate(bool lucky)
    {
        const int hints = 5;
        var moments = new List<string>();
        int placed;
        using (var game = new PuzzleGame(JigsawDifficulty.Count36))
        {
            QelPreferences.SetInt(QelDataReportSave.kTotalEnter, 1_000_000);
            AccountSystemManager.Instance.SaveUserProfileIntValue("props_count", hints);
            if (lucky) QelPreferences.SetInt("USEERUSETOOLCOUNTINMAIN", FixedPropToolUse.GetUserLuckyToolFirstTime() - 1);
            PropCountUpdaterManager.Instance.InitUpdaters();
            game.Close();
            game.Open();
            game.Host.Run(1);
            GalleryGame.Set("jigsaw_tool_use_luck_switch", lucky ? "T" : "F");
            GalleryGame.Set("jigsaw_tool_use_luck_chance", "-1");
            void Frame()
            {
                game.Host.Step();
                moments.Add(game.CopyFolder());
            }

            var hands = new Hands(Frame);
            for (int i = 0; i < 2; i++)
            {
                hands.Click("**/HintButton(Clone)");
                for (int moment = 0; moment < 10; moment++)
                {
                    game.Host.Run(2 * HeadlessHost.StepSeconds);
                    Frame();
                }

                game.Host.Run(0.5f);
            }

            placed = game.Mgr.FinishedCount;
            Assert.Equal((hints - 2, lucky ? 8 : 4), (Hints, placed));
        }

        var seen = new HashSet<(int, int)>();
        foreach (string folder in moments)
        {
            using var game = new PuzzleGame(JigsawDifficulty.Count36, folder: folder);
            seen.Add((Hints, game.Mgr.FinishedCount));
        }

        Assert.Equal([(hints, 0), (hints - 1, lucky ? 6 : 2), (hints - 2, placed)], seen);
    }

    /// <summary>A full disk still takes the small change of the count, but not the puzzle.</summary>
    [Fact]
    public void AHintLastsWhereItsPuzzleCannotBeWritten()
    {
        using var game = new PuzzleGame(JigsawDifficulty.Count36, rotate: true);
        game.Close();
        JigsawDataStorage.DeleteAll(PuzzleGame.UnknownPicture());
        QelFileUtil.WaitForAll();
        string blocks = game.File("progress_36.new");
        Directory.CreateDirectory(blocks);
        PropCountUpdaterManager.Instance.InitUpdaters();
        game.Open();
        QelFileUtil.WaitForAll();
        game.Host.Run(1);
        // The player is told once.
        Assert.True(MgrUI.instance.Pop<PopupAlertTip>());
        game.Host.Run(1);
        game.Host.Click("**/HintButton(Clone)");
        game.Host.Run(1);
        Assert.Equal(2, game.Mgr.FinishedCount);
        game.Host.Kill();
        Directory.Delete(blocks);
        game.Restart();
        Assert.Equal(2, game.Mgr.FinishedCount);
        Assert.Contains(game.Mgr.GetUnFinishPiece(), static piece => !piece.IsRight);
    }
}
