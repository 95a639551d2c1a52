using BenchmarkDotNet.Attributes;
using QuietPieces.Game.Workbench;
using SkiaSharp;

namespace QuietPieces.Benchmarks;

/// <summary>Nine hundred loose pieces of one picture, recorded for the graphics card. One of them moves.</summary>
[MemoryDiagnoser]
public class PieceBenchmarks
{
    private HeadlessHost _game = null!;
    private SceneObject _piece = null!;
    private float _x;

    [GlobalSetup]
    public void SetUp()
    {
        _game = new HeadlessHost(new());
        var page = new SceneObject("Page").Stretch().With<Canvas>();
        new PiecesRoom().Build(page);
        _piece = page.Find("Piece")!;
        _game.Run(0.5f);
    }

    [GlobalCleanup]
    public void CleanUp() => _game.Dispose();

    [Benchmark]
    public void Record900Pieces()
    {
        _piece.Transform.LocalPosition = new Vector2(_x = (_x + 1) % 300, 0);
        _game.Step();
        using var recorder = new SKPictureRecorder();
        Renderer.Draw(recorder.BeginRecording(new SKRect(0, 0, 1536, 2048)), 1536, 2048);
        recorder.EndRecording().Dispose();
    }
}
