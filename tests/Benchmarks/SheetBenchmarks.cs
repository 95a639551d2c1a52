using BenchmarkDotNet.Attributes;
using QuietPieces.Game.Pictures;
using QuietPieces.Game.Puzzle;

namespace QuietPieces.Benchmarks;

/// <summary>Cutting a picture into pieces, as while the loading page shows.</summary>
[MemoryDiagnoser]
[SimpleJob(launchCount: 1, warmupCount: 4, iterationCount: 12)]
public class SheetBenchmarks
{
    private HeadlessHost _game = null!;
    private PixelBuffer _picture = null!;

    [Params(JigsawDifficulty.Count36, JigsawDifficulty.Count144, JigsawDifficulty.Count900, JigsawDifficulty.Round144)]
    public JigsawDifficulty Pieces { get; set; }

    [GlobalSetup]
    public void SetUp()
    {
        _game = new HeadlessHost(new());
        _picture = Picture(2048);
    }

    [GlobalCleanup]
    public void CleanUp()
    {
        _picture.Dispose();
        _game.Dispose();
    }

    [Benchmark]
    public void Bake()
    {
        using var sheet = new PieceSheetBaker(_picture, ((JigsawDifficultyInfo)Pieces).GetPictureInfo()).Bake();
    }

    internal static PixelBuffer Picture(int side)
    {
        var picture = new PixelBuffer(side, side);
        for (int y = 0; y < side; y++)
        {
            var row = picture.Row(y);
            for (int x = 0; x < side; x++) row[x] = new((byte)(x * 255 / side), (byte)(y * 255 / side), (byte)(128 + 100 * MathF.Sin(x * 0.02f) * MathF.Cos(y * 0.03f)), 255);
        }

        return picture;
    }
}
