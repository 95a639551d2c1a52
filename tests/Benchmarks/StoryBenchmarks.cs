using BenchmarkDotNet.Attributes;
using QuietPieces.Game.Boot;
using QuietPieces.Story;

namespace QuietPieces.Benchmarks;

/// <summary>What the story costs players who only want a puzzle: a part of each start, and a question for every picture of a list.</summary>
[MemoryDiagnoser]
public class StoryBenchmarks
{
    private HeadlessHost _game = null!;

    [GlobalSetup]
    public void SetUp()
    {
        _game = new HeadlessHost(new() { Start = AppEntrance.Start });
        _game.Run(4);
    }

    [GlobalCleanup]
    public void CleanUp() => _game.Dispose();

    [Benchmark]
    public int Start()
    {
        DataManager.Instance.SceneMetas.Clear();
        DataManager.Instance.LoadData();
        return DataManager.Instance.SceneMetas.Count;
    }

    [Benchmark]
    public bool IsItOfTheStory() => DataManager.Instance.IsRescuePictures("1001");
}
