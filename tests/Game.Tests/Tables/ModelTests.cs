namespace QuietPieces.Game.Tests;

public class ModelTests
{
    [Fact]
    public void EveryHandlerHearsAnActionOnceAlthoughOneFails()
    {
        using var game = new HeadlessHost(new());
        var heard = new List<string>();
        var second = new Handler(request => heard.Add($"{request} {request.RequestParams[0]}"));
        ActionManager.Instance.RegisterHandler(new Handler(static _ => throw new InvalidOperationException("mine")));
        ActionManager.Instance.RegisterHandler(second);
        ActionManager.Instance.RegisterHandler(second);
        ActionRequest.NewRequest(UserActionType.internal_get_coin, 5).Send();
        Assert.Equal(["internal_get_coin 5"], heard);
    }

    [Fact]
    public void FeedbackOffersItsKindOfTopicsWithTheOpenOneLast()
    {
        using var game = new TablesGame().Ship(("config_feedback.csv", "id,switch,type\n,,\n,,\n106012,T,feedback\n1,T,feedback\n2,F,feedback\n3,T,picture\n4,T,feedback\n5,t,feedback\n"))
            .Start(static () => QelXMaster.SetConfigMapper(RowTypes.Config));
        var meta = new QelFeedbackMeta(PageSourceType.Settings, QelFeedbackSource.Settings);
        Assert.Equal([106012, 1, 4], meta.TopicTitles.Select(static t => t.Id));
        for (int i = 0; i < 20; i++)
        {
            var topics = meta.GetTopicTitles();
            Assert.Equal((3, 106012), (topics.Count, topics[^1].Id));
        }

        Assert.Equal([3], new QelFeedbackMeta(PageSourceType.Loading, QelFeedbackSource.PaintExit).TopicTitles.Select(static t => t.Id));
    }

    [Theory]
    [InlineData("2", true, "story")]
    [InlineData("02", false, "picture")]
    [InlineData(null, false, "picture")]
    public void ANotificationGetsItsPictureFromWhoeverKnowsIt(string? contentType, bool story, string url)
    {
        using var game = new HeadlessHost(new());
        QelEvent.Subscribe<LocalPushInfo>(story ? "E_AddNewPushInfo" : "E_NewNormalPushInfoEdit", info => info.PicUrl = url);
        var row = new CmsPushDailyNewRawMeta { Id = "7", PicId = "1001", PushIndex = -2 };
        var info = LocalPushInfo.CreatePushInfo(row, 3, "2026/05/01", "", contentType: contentType);
        Assert.Equal(("4", "2026/05/01 ", "1001", url), (info.PushType, info.PushFullTime, info.PicId, info.PicUrl));
    }

    [Fact]
    public void ACrossWithADiscCanBeSeenOnDarkAndLightPages()
    {
        using var game = new HeadlessHost(new());
        var close = CloseButton.Build(new SceneObject("Close"), circle: true);
        var disc = close.Find("bg")!.Get<Image>()!;
        close.Get<CloseButton>()!.SetIconTintColor(Color.Black);
        Assert.True(disc.Color is { R: > 0.9f, A: 0.25f });
        close.Get<CloseButton>()!.SetIconTintColor(Color.White);
        Assert.True(disc.Color is { R: < 0.2f, A: 0.25f });
    }

    private sealed class Handler(Action<ActionRequest> handle) : IActionHandler
    {
        public void HandleAction(ActionRequest actionRequest) => handle(actionRequest);
    }
}
