using BenchmarkDotNet.Attributes;
using QuietPieces.Game.Play;
using QuietPieces.Game.Puzzle;
using QuietPieces.Game.Workbench;
using SkiaSharp;

namespace QuietPieces.Benchmarks;

/// <summary>Nine hundred loose pieces, one of them in the hand: a whole frame with its recording for the graphics card. Bare sprites are what it costs at least.</summary>
[MemoryDiagnoser]
public class PieceBenchmarks
{
    private HeadlessHost _game = null!;
    private Vector2 _from;
    private int _step;

    [GlobalSetup(Target = nameof(BareSprites))]
    public void SetUpSprites()
    {
        Start();
        var page = new SceneObject("Page").Stretch().With<Canvas>().With<Raycaster>();
        new PiecesRoom().Build(page);
        Hold(page.Children[^1].Transform);
    }

    [GlobalSetup(Target = nameof(Puzzle))]
    public void SetUpPuzzle()
    {
        Start();
        PuzzleRoom.LoadSettings();
        // Only a saved game has all of them on the board: a player gets them part by part.
        var page = Open();
        var random = new Random(5);
        foreach (int id in Enumerable.Range(0, 900))
        {
            var piece = page.MetaMgr!.FindItemMeta(id)!;
            piece.SetLocationStatus(JigsawItemMeta.LocationState.PanelNotFinished);
            piece.SetPanelPos(page.MetaMgr.Panel.Screen2PanelPos(new Vector2(100 + random.NextSingle() * 1340, 500 + random.NextSingle() * 1300)));
            page.MetaMgr.SaveProgressAsync([piece]);
        }

        page.Close();
        _game.Run(1);
        page = Open();
        _game.Run(1);
        Hold(page.MetaMgr!.Panel.GetViewParent().Children[^1].Transform);
    }

    [GlobalCleanup]
    public void CleanUp() => _game.Dispose();

    [Benchmark(Baseline = true)]
    public void BareSprites() => DragOn();

    [Benchmark]
    public void Puzzle() => DragOn();

    private JigsawSlide Open()
    {
        var opening = PuzzleRoom.Open("1001", JigsawDifficulty.Count900, rotate: false);
        _game.RunUntil(() => opening.IsCompleted, 60);
        return opening.Result!;
    }

    private void Start()
    {
        _game = new HeadlessHost(new());
        new SceneObject("Events").Add<EventSystem>();
    }

    private void Hold(RectTransform piece)
    {
        _game.Run(0.5f);
        _from = Screen.ToScreen(piece.Position);
        _game.Press(_from);
        _game.MoveTo(_from.X, _from.Y + 100, 0.2f);
        for (int i = 0; i < 100; i++) DragOn();
    }

    private void DragOn()
    {
        _step = (_step + 1) % 200;
        InputQueue.Add(new InputReport(InputKind.Move, 0, _from + new Vector2(Math.Abs(_step - 100), 100)));
        _game.Step();
        using var recorder = new SKPictureRecorder();
        Renderer.Draw(recorder.BeginRecording(new SKRect(0, 0, 1536, 2048)), 1536, 2048);
        recorder.EndRecording().Dispose();
    }
}
