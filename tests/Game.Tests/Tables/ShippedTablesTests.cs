namespace QuietPieces.Game.Tests;

public class ShippedTablesTests
{
    /// <summary>Two readers of this one have different defaults, so it has no row on purpose.</summary>
    private const string WithoutRow = "zun_coherent_loading_switch";

    [Fact]
    public void EverySettingOnTheWayToTheHomeHasItsRow()
    {
        using var game = new HeadlessHost(new() { Start = AppEntrance.Start });
        game.RunUntil(static () => QelXMaster.IsInitializeFinished);
        game.Run(5);
        Assert.Equal([], QelXMaster.GetReportedKeyList().Except([WithoutRow]));
    }
}
