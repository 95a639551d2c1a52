using BenchmarkDotNet.Attributes;
using QuietPieces.Game.Boot;
using QuietPieces.Base.Core;
using QuietPieces.Game.CorePlay;
using QuietPieces.Game.Pictures;
using QuietPieces.Game.Puzzle;
using QuietPieces.Base.Tables;
using QuietPieces.Base.Ui;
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

    /// <summary>The whole window, as when a page moves, or what changed.</summary>
    [Params(true, false)]
    public bool Whole { get; set; }

    [GlobalSetup(Target = nameof(BareSprites))]
    public void SetUpSprites()
    {
        _game = new HeadlessHost(new());
        new SceneObject("Events").Add<EventSystem>();
        var page = new SceneObject("Page").Stretch().With<Canvas>().With<Raycaster>();
        new PiecesRoom().Build(page);
        Hold(page.Children[^1].Transform);
    }

    [GlobalSetup(Target = nameof(Puzzle))]
    public void SetUpPuzzle()
    {
        _game = new HeadlessHost(new() { Start = AppEntrance.Start });
        _game.RunUntil(static () => MgrUI.instance.inited && MgrUI.instance.SlideCount == 1, 60);
        // The guide of the first puzzle would lie over it.
        QelPreferences.SetInt("Jigsaw_NewPlayer_Open", 1);
        // Only a saved game has all of them on the board: a player gets them part by part.
        var puzzle = Open();
        var random = new Random(5);
        foreach (int id in Enumerable.Range(0, 900))
        {
            var piece = puzzle.FindItemMeta(id)!;
            piece.SetLocationStatus(JigsawItemMeta.LocationState.PanelNotFinished);
            piece.SetPanelPos(puzzle.Panel.Screen2PanelPos(new Vector2(100 + random.NextSingle() * 1340, 500 + random.NextSingle() * 1300)));
            puzzle.SaveProgressAsync([piece]);
        }

        MgrUI.instance.Pop(MgrUI.instance.CurTopSlide!, null);
        _game.RunUntil(static () => MgrUI.instance.SlideCount == 1);
        _game.Run(1);
        Hold(Open().Panel.GetViewParent().Children[^1].Transform);
    }

    [GlobalCleanup]
    public void CleanUp() => _game.Dispose();

    [Benchmark(Baseline = true)]
    public void BareSprites() => DragOn();

    [Benchmark]
    public void Puzzle() => DragOn();

    private JigsawMetaMgr Open()
    {
        var picture = new JigsawPictureMeta(QelPictureMetaMgr.instance.GetPictureMeta("1001")!, new ItemSource(PageSourceType.Today));
        picture.SetPictureDifficulty((int)JigsawDifficulty.Count900);
        PictureItemActions.PushToPaint(picture);
        _game.RunUntil(static () => PuzzleHand.Puzzle is not null && MgrUI.instance.PopCount == 0, 60);
        _game.Run(1);
        return PuzzleHand.Puzzle!;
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
        var part = Renderer.Changed(1536, 2048);
        Renderer.Draw(recorder.BeginRecording(new SKRect(0, 0, 1536, 2048)), 1536, 2048, Whole ? null : part);
        recorder.EndRecording().Dispose();
    }
}
