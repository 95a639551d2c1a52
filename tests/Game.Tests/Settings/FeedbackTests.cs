namespace QuietPieces.Game.Tests;

public class PlayersFeedbackTests
{
    [Fact]
    public void TwoStarsLeadToTheFeedback_WhichIsSentOnce()
    {
        using var game = GalleryGame.Start();
        MgrUI.instance.Push<QelRateAlertUI>(null, new QelRateAlertModel(PageSourceType.RateAlert));
        game.Run(1);
        game.Click("**/StarBG/Star2");
        game.RunUntil(() => Hands.Said("What should we do better?") is not null, 6);
        game.Run(1);
        void Click(object target)
        {
            game.Click(target);
            game.Run(0.2f);
        }

        Click("**/submit/Button");
        Click(Hands.Said("The music")!.Parent!);
        Click(Hands.Said("Larger puzzles")!.Parent!);
        Click("**/user_feedback");
        game.Type("A lighthouse in the evening");
        Click("**/submit/Button");
        Click("**/submit/Button");
        Assert.NotNull(Hands.Said("This stays on your computer."));
        game.Run(4);
        var reports = QelAppLogUtil.Events.Where(static e => e.Action == "feedback" && e.Fields.ContainsKey("comment")).ToArray();
        Assert.Equal(2, reports.Length);
        Assert.All(reports, static r => Assert.Equal(("A lighthouse in the evening", 2), (r.Fields["comment"], r.Fields["rate_score"])));
        Assert.Equal(0, MgrUI.instance.PopCount);
        Assert.Contains("A lighthouse in the evening", File.ReadAllText(Path.Combine(game.Shell.DataFolder, "Feedback.txt")));
    }
}
