using BenchmarkDotNet.Attributes;

namespace QuietPieces.Benchmarks;

/// <summary>A frame in which a thousand cards are on their way.</summary>
[MemoryDiagnoser]
public class TweenBenchmarks
{
    private HeadlessHost _game = null!;

    [GlobalSetup]
    public void SetUp()
    {
        _game = new HeadlessHost(new());
        for (int i = 0; i < 1000; i++) new SceneObject("Card").Transform.MoveXTo(100, 1).Loops(-1, Loop.PingPong);
        _game.Run(1);
    }

    [GlobalCleanup]
    public void CleanUp() => _game.Dispose();

    [Benchmark]
    public void ThousandTweens() => _game.Step();
}
