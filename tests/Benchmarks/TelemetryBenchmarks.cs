using BenchmarkDotNet.Attributes;
using QuietPieces.Base.Analytics;
using QuietPieces.Base.Core;
using QuietPieces.Base.Tables;
using QuietPieces.Game.Boot;
using QuietPieces.Serving;

namespace QuietPieces.Benchmarks;

/// <summary>What an event costs the main thread: with its common fields alone, and with a collector behind it, for which others work.</summary>
[MemoryDiagnoser]
[MedianColumn]
[SimpleJob(launchCount: 1, warmupCount: 20, iterationCount: 100, invocationCount: Events)]
public class TelemetryBenchmarks
{
    /// <summary>A click tells a few at once. Then there is a rest, as in a game.</summary>
    private const int Events = 16;
    private LocalServer? _server;
    private HeadlessHost _game = null!;

    [GlobalSetup(Target = nameof(Remembered))]
    public void SetUp() => Start(static () => { });

    [GlobalSetup(Target = nameof(Collected))]
    public void SetUpCollector()
    {
        _server = new LocalServer(null, new ServedCollector());
        Start(() => OwnServer.Use(_server.Address));
    }

    [GlobalCleanup]
    public void CleanUp()
    {
        _game.Dispose();
        _server?.Dispose();
    }

    [IterationSetup]
    public void Rest()
    {
        while (PmRecordKit.IsOn && !DPLoopThread.Instance.IsIdle) Thread.Sleep(1);
    }

    [Benchmark(Baseline = true)]
    public void Remembered() => Tell();

    [Benchmark]
    public void Collected() => Tell();

    private static void Tell() => QelAppLogUtil.LogAppAction("picture_click", QelAppLogUtil.PLATFORM_ES, new Dictionary<string, object?>
    {
        ["pic_id"] = "1001", ["pic_dir"] = "a", ["pic_status"] = "not_start", ["source"] = "today",
    });

    private void Start(Action first)
    {
        _game = new HeadlessHost(new()
        {
            Start = () =>
            {
                first();
                AppEntrance.Start();
            },
        });
        _game.Run(5);
        QelAppLogUtil.AddsCommonFields = true;
    }
}
