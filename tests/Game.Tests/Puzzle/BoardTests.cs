namespace QuietPieces.Game.Tests;

public class BoardTests
{
    public static TheoryData<JigsawDifficulty> Squares => [.. Enum.GetValues<JigsawDifficulty>().Where(d => (int)d is > 0 and <= 900)];

    /// <summary>Loose pieces are saved in board units: after a release none of these numbers may change.</summary>
    [Theory]
    [InlineData(JigsawDifficulty.Count16, 1, 1344, 336)]
    [InlineData(JigsawDifficulty.Count36, 1, 1344, 224)]
    [InlineData(JigsawDifficulty.Count64, 1, 1344, 168)]
    [InlineData(JigsawDifficulty.Count100, 1, 1344, 134.4)]
    [InlineData(JigsawDifficulty.Count144, 4, 2688, 224)]
    [InlineData(JigsawDifficulty.Count256, 4, 2688, 168)]
    [InlineData(JigsawDifficulty.Count400, 6, 3109.5, 155.5)]
    [InlineData(JigsawDifficulty.Count625, 9, 3733.3, 149.3)]
    [InlineData(JigsawDifficulty.Count900, 12, 4664.3, 155.5)]
    public void TheScreenFixesTheBoard(JigsawDifficulty difficulty, int parts, float board, float pieceWidth)
    {
        using var game = new HeadlessHost(new());
        JigsawConfig.GetInstance().Init(difficulty);
        Assert.Equal(parts, ((JigsawDifficultyInfo)difficulty).GetAllFragment().Count);
        Assert.Equal(board, JigsawConfig.PanelSize.X, 0.05f);
        Assert.Equal(pieceWidth, JigsawConfig.PanelSize.X / JigsawUtility.GetRowCount(difficulty), 0.05f);
    }

    [Theory]
    [InlineData(JigsawDifficulty.Count64, 2, 1495.5)]
    [InlineData(JigsawDifficulty.Count100, 1, 1000)]
    [InlineData(JigsawDifficulty.Count400, 6, 2857.1)]
    [InlineData(JigsawDifficulty.Count625, 9, 2777.8)]
    [InlineData(JigsawDifficulty.Count900, 12, 3750)]
    public void ASmallScreenPlaysSmallerParts(JigsawDifficulty difficulty, int parts, float board)
    {
        using var game = new HeadlessHost(new() { Profile = ScreenProfile.Phone });
        Assert.Equal(parts, ((JigsawDifficultyInfo)difficulty).GetAllFragment().Count);
        Assert.Equal(board, JigsawConfig.GetPanelSize((JigsawDifficultyInfo)difficulty).X, 0.05f);
    }

    [Theory, MemberData(nameof(Squares))]
    public void TheTrayOffersEveryPieceOnceAndACornerEarly(JigsawDifficulty difficulty)
    {
        for (int seed = 0; seed < 20; seed++)
        {
            using var game = new HeadlessHost(new() { Seed = seed });
            int[] order = JigsawUtility.GenSortedPenOrder(difficulty);
            int rows = JigsawUtility.GetRowCount(difficulty);
            Assert.Equal(Enumerable.Range(0, order.Length), order.Order());
            Assert.Contains(new[] { 0, rows - 1, rows * rows - rows, rows * rows - 1 }, corner => order[corner] is 1 or 2 or 3);
        }
    }
}
