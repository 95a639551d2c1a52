namespace QuietPieces.Game.Tests;

/// <summary>The first chapter is whole, the second is under repair, and somebody looks at the first one again.</summary>
public sealed class VisitTests : IDisposable
{
    private readonly StoryStage _stage = new();

    private static DataManager Story => DataManager.Instance;

    private static string States => string.Join(' ', Story.SceneMetas.Select(static scene => SceneSwitch.Instance.GetCurState(scene)));

    public void Dispose() => _stage.Dispose();

    /// <param name="owesThanks">The game ended between the last repair of the second chapter and its thanks.</param>
    [Theory]
    [InlineData("button", false)]
    [InlineData("button", true)]
    [InlineData("link", false)]
    [InlineData("link", true)]
    [InlineData("window", false)]
    [InlineData("window", true)]
    public void TheChapterUnderRepairStaysOpen(string way, bool owesThanks)
    {
        Finish(101);
        Assert.Equal(102, Story.GetCurrentScene()!.Id);
        Story.GetCurrentScene()!.FreshUnlocked = false;
        Story.GetCurrentScene()!.SaveProgressStatus();
        if (owesThanks) Story.GetCurrentScene()!.Components.ForEach(static action => action.FinishComponent());
        string before = States;
        foreach (int _ in Enumerable.Range(0, 2))
        {
            _stage.Enter(101);
            Leave(way);
            Assert.Equal((102, 102, before), (Story.GetCurrentScene()?.Id, Story.GetRecentlyUnlockedSceneID(), States));
            Assert.Null(Story.Resource);
        }

        if (!owesThanks) return;
        // Now it says its thanks, and makes way.
        _stage.Enter(102);
        _stage.Game.RunUntil(static () => MainStoryPopups.Shown<SceneFinishPopup>() is not null, 20);
        _stage.Game.Run(1);
        _stage.Leave();
        Assert.Equal(103, Story.GetCurrentScene()!.Id);
    }

    /// <summary>A link comes between the last repair and the thanks.</summary>
    [Fact]
    public void ThanksThatWereCutOffComeOnTheNextVisit()
    {
        _stage.Enter(101);
        StoryStage.Scene.Components.ForEach(static action => action.FinishComponent());
        Leave("link");
        Assert.True(Story.GetCurrentScene() is { Id: 101, OwesThanks: true });
        _stage.Enter(101);
        _stage.Game.RunUntil(static () => MainStoryPopups.Shown<SceneFinishPopup>() is not null, 20);
        _stage.Game.Run(2);
        _stage.Game.Key(Key.Enter);
        _stage.Game.RunUntil(static () => StoryStage.IsHome, 10);
    }

    /// <summary>The player had just been told how many were missing.</summary>
    [Fact]
    public void PiecesThatWereEarnedAboveTheSceneCountInIt()
    {
        StoryStage.Own(0);
        _stage.Enter(101);
        var bubble = StoryStage.Bubbles[0].GetInParents<InteractionBubble>()!;
        var glow = _stage.Game.Find("**/redlight1")!;
        Assert.Equal((true, false), (bubble.greyPiece.Active, glow.Active));
        _stage.Game.Click(StoryStage.Bubbles[0]);
        Assert.NotNull(MainStoryPopups.Shown<LockGuidePopup>());
        MgrUI.instance.Push<SlideSettings>();
        _stage.Game.Run(1);
        JigsawRepository.AddUserFinishPieces(64);
        MgrUI.instance.Pop<SlideSettings>();
        _stage.Game.Run(1.5f);
        Assert.Equal(("64", false, true), (StoryStage.View.starView.text.Text, bubble.greyPiece.Active, glow.Active));
        Assert.Null(MainStoryPopups.Shown<LockGuidePopup>());
    }

    /// <summary>As after the page of thanks.</summary>
    private static void Finish(int id)
    {
        var scene = Story.GetSceneMetaBySceneID(id)!;
        scene.SaveProgressStatus();
        scene.Components.ForEach(static action => action.FinishComponent());
        Story.OnSceneClose();
    }

    private void Leave(string way)
    {
        if (way == "button")
        {
            // The people there have a word to say first.
            _stage.Game.Run(2);
            _stage.Game.Key(Key.Escape);
            _stage.Game.Run(2);
            _stage.Leave();
        }
        else if (way == "link")
        {
            _stage.Game.Shell.Open("quietpieces://q?source=letter&identity=a1&path=today");
            _stage.Game.RunUntil(static () => StoryStage.IsHome, 6);
            _stage.Game.Run(2);
        }
        else
        {
            _stage.Restart();
        }
    }
}
