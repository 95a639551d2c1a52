namespace QuietPieces.Game.Tests;

public class BackToTopTests
{
    [Fact]
    public void DeepInAListTheWayBackUpBringsTheButton()
    {
        using var game = new HeadlessHost(new());
        var root = UiStage.Root();
        var view = root.Child("List").Size(900, 1000);
        var content = view.ScrollContent<ScrollRectFaster>(vertical: true);
        var scroll = view.Get<ScrollRectFaster>()!;
        var list = view.Add<RecycleView>();
        list.Init(scroll, view.Add<Rows>(), 0, 0);
        var button = root.Child("Top").Size(100, 100).Bottom(60).With<Image>().Add<RecycleBtnToTop>();
        button.Init(scroll, list, content.Transform, 279, 244);
        List<string> told = [];
        button.AddClickListener(() => told.Add("click"));
        bool Shown()
        {
            game.Run(0.3f);
            return button.Owner.Get<CanvasGroup>()!.Alpha == 1 && button.Transform.AnchoredPosition.Y == 279;
        }

        var middle = new Vector2(768, 1024);
        for (int i = 0; i < 5; i++) game.Wheel(middle, -12);
        Assert.True(content.Transform.AnchoredPosition.Y > 5500);
        Assert.False(Shown());
        game.Wheel(middle, 1);
        Assert.True(Shown());
        game.Wheel(middle, -1);
        Assert.False(Shown());
        game.Wheel(middle, 2);
        Assert.True(Shown());
        game.Click(button);
        Assert.Equal(["click"], told);
        Assert.Equal("backtotop_button", QelAppLogUtil.Events.First(e => e.Action == "backtotop_click").Fields["backtotop_type"]);
        Assert.Equal(0, content.Transform.AnchoredPosition.Y);
        Assert.False(Shown());
    }

    [Fact]
    public void EqualRowsGoRoundInARing()
    {
        using var game = new HeadlessHost(new());
        var view = UiStage.Root().Child("List").Size(900, 1000);
        var content = view.ScrollContent<ScrollRectFaster>(vertical: true);
        var list = view.Add<InfiniteScrollV>();
        var shows = new Dictionary<SceneObject, int>();
        int[] Seen() => [.. content.Children.Where(c => c.Active).Select(c => shows[c]).Order()];
        list.Init(3, 500, (i, row) => shows[row] = i, null, 0, 0, 0);
        Assert.Equal([0, 1, 2], Seen());
        list.Init(100, 500, (i, row) => shows[row] = i, null, 0, 0, 0);
        game.Step();
        Assert.Equal([0, 1, 2], Seen());
        list.SetContentPos(40, animation: true);
        game.Run(0.3f);
        Assert.Equal([40, 41, 42], Seen());
        Assert.All(shows.Where(s => s.Key.Alive()), s => Assert.Equal(-500 * s.Value, s.Key.Transform.AnchoredPosition.Y));
        list.DeleteItemCount(20);
        game.Run(1);
        Assert.Equal([17, 18, 19], Seen());
    }

    private sealed class Rows : RecycleAdapter<ViewHolder>
    {
        public override ViewHolder OnCreateView(SceneObject parent, int viewType) => parent.Child("Row").Size(900, 400).At(Anchor.Top).Add<Row>();

        public override void OnBindView(ViewHolder view, int position) { }

        public override int GetItemCount() => 100;
    }

    private sealed class Row : ViewHolder
    {
        public override float GetSize(object? meta) => 400;
    }
}
