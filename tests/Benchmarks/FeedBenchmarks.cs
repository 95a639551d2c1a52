using BenchmarkDotNet.Attributes;
using QuietPieces.Game.Boot;
using QuietPieces.Game.Home;
using QuietPieces.Game.Shell;
using QuietPieces.Base.Ui;

namespace QuietPieces.Benchmarks;

/// <summary>The home as it ships: its list anew, its rows laid out anew, and a scrolled frame.</summary>
[MemoryDiagnoser]
public class FeedBenchmarks
{
    private HeadlessHost _game = null!;
    private float _speed = -6000;

    [GlobalSetup]
    public void SetUp()
    {
        _game = new HeadlessHost(new() { Start = AppEntrance.Start, Now = new DateTime(2030, 1, 1, 9, 0, 0) });
        _game.Run(4);
    }

    [GlobalCleanup]
    public void CleanUp() => _game.Dispose();

    [Benchmark]
    public int RebuildTheFeed()
    {
        TodayDataMgr.Instance.RefreshViewModel();
        return TodayDataAdapter.Instance.GetTodayItems().Count;
    }

    [Benchmark]
    public void LayOutAnew()
    {
        var list = MainPageStyle.Instance.TodayPage1ScrollRectFaster!;
        list.Owner.Get<LayoutManager>()!.ScrollToAnchoredPosition(list.Content.AnchoredPosition, true);
    }

    [Benchmark]
    public void ScrolledFrame()
    {
        var list = MainPageStyle.Instance.TodayPage1ScrollRectFaster!;
        if (MathF.Abs(list.Velocity.Y) < 1000) list.Velocity = new Vector2(0, _speed = -_speed);
        _game.Step();
    }

    [Benchmark]
    public void RestingFrame()
    {
        MainPageStyle.Instance.TodayPage1ScrollRectFaster!.StopMovement();
        _game.Step();
    }
}
