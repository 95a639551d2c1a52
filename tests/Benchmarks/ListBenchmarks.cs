using BenchmarkDotNet.Attributes;
using QuietPieces.Game.Ui;
using QuietPieces.Game.Workbench;

namespace QuietPieces.Benchmarks;

/// <summary>A list of a thousand mixed rows is laid out anew, and scrolled.</summary>
[MemoryDiagnoser]
public class ListBenchmarks
{
    private HeadlessHost _game = null!;
    private LayoutManager _layout = null!;
    private ScrollRectFaster _scroll = null!;
    private float _speed = -6000;

    [Params(0, 980)]
    public int Row { get; set; }

    [GlobalSetup]
    public void SetUp()
    {
        _game = new HeadlessHost(new());
        new SceneObject("Events").Add<EventSystem>();
        var page = new SceneObject("Page").Stretch().With<Canvas>().With<Raycaster>();
        new ListsRoom().Build(page);
        _game.Run(1);
        _scroll = page.Find("List")!.Get<ScrollRectFaster>()!;
        _layout = _scroll.Owner.Get<LayoutManager>()!;
        _layout.ScrollToPosition(Row, true, true);
    }

    [GlobalCleanup]
    public void CleanUp() => _game.Dispose();

    [Benchmark]
    public void LayOutAnew() => _layout.ScrollToAnchoredPosition(_scroll.Content.AnchoredPosition, true);

    [Benchmark]
    public void ScrolledFrame()
    {
        // Thrown to and fro.
        if (MathF.Abs(_scroll.Velocity.Y) < 1000) _scroll.Velocity = new Vector2(0, _speed = -_speed);
        _game.Step();
    }
}
