namespace QuietPieces.Game.Tests;

public class CutTests
{
    private static JigsawPictureInfo Cut(JigsawDifficulty difficulty) => (JigsawPictureInfo)((JigsawDifficultyInfo)difficulty).GetPictureInfo();

    [Fact]
    public void TheCutNeverChanges()
    {
        using var game = new HeadlessHost(new());
        int[] cells = [.. Enumerable.Range(0, 16).Select(Cut(JigsawDifficulty.Count16).GetNodeShape)];
        Assert.Equal([46, 18, 26, 15, 27, 41, 33, 53, 3, 56, 0, 13, 14, 12, 28, 63], cells);
        foreach (var (difficulty, sum) in new[] { (JigsawDifficulty.Count36, 1059), (JigsawDifficulty.Count144, 4541), (JigsawDifficulty.Count900, 25774) })
        {
            Assert.Equal(sum, Enumerable.Range(0, (int)difficulty).Sum(Cut(difficulty).GetNodeShape));
        }
    }

    [Fact]
    public void APieceKnowsItsPlaceItsPictureAndItsNeighbours()
    {
        using var game = new HeadlessHost(new());
        var cut = Cut(JigsawDifficulty.Count144);
        Assert.Equal(new Vector2(0.125f, -0.125f), cut.GetAimPos(13));
        Assert.Equal([12, 14, 25, 1], cut.GetNearID(13));
        var uv = cut.GetMainUV(13);
        Assert.Equal((0.062, 0.812, 0.188, 0.938), (Math.Round(uv.X, 3), Math.Round(uv.Y, 3), Math.Round(uv.Right, 3), Math.Round(uv.Top, 3)));
        Assert.Equal(MetaType.Border | MetaType.FragmentBorder, cut.GetMetaType(0));
        Assert.Equal(MetaType.FragmentBorder, cut.GetMetaType(65));
    }

    [Theory]
    [InlineData(JigsawDifficulty.Count64, 1)]
    [InlineData(JigsawDifficulty.Count625, 9)]
    [InlineData(JigsawDifficulty.Count900, 12)]
    public void PartsHoldEveryPieceOnce(JigsawDifficulty difficulty, int parts)
    {
        using var game = new HeadlessHost(new());
        var info = (JigsawDifficultyInfo)difficulty;
        Assert.Equal(parts, info.GetAllFragment().Count);
        Assert.Equal(Enumerable.Range(0, info.PieceCount), info.GetAllFragment().SelectMany(f => f.GetMetaIDs()).Order());
        Assert.Equal(Enumerable.Range(0, info.PieceCount), JigsawUtility.GenSortedPenOrder(difficulty).Order());
    }
}
