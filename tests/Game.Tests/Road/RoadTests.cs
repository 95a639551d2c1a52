namespace QuietPieces.Game.Tests;

/// <summary>The first hour of a new player, with nothing but clicks and drags. This must never break.</summary>
public class RoadTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AStrangerPlaysAPuzzle(bool phone)
    {
        using var game = new HeadlessHost(new() { Start = AppEntrance.Start, Profile = phone ? ScreenProfile.Phone : ScreenProfile.Tablet });
        game.RunUntil(static () => Hands.Seen("PictureItem").Count > 0, 30);
        game.Run(0.5f);
        game.Click(Hands.Seen("PictureItem")[0]);
        game.RunUntil(static () => Hands.CanTouch("**/BtnStart"), 10);
        game.Run(0.5f);
        game.Click("**/BtnStart");
        game.RunUntil(static () => PuzzleHand.Puzzle is not null && MgrUI.instance.PopCount == 0, 30);
        game.Run(1);
        var puzzle = PuzzleHand.Puzzle!;
        new PuzzleHand(new Hands(game.Step), game.Run).Place(puzzle.PieceCount, 0.1f);
        Assert.Equal(puzzle.PieceCount, puzzle.FinishedCount);
        game.RunUntil(static () => Hands.CanTouch("**/ContinueBtn"), 15);
        game.Run(0.5f);
        game.Click("**/ContinueBtn");
        game.RunUntil(static () => Hands.Seen("PictureItem").Count > 0, 10);
        Assert.Equal(1, QelDataReportSave.GetTotalCompleteCount());
    }
}
