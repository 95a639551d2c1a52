namespace QuietPieces.Game.Tests;

public class ShippedTablesTests
{
    /// <summary>Two readers of this one have different defaults, so it has no row on purpose.</summary>
    internal const string WithoutRow = "zun_coherent_loading_switch";

    [Fact]
    public void EverySettingOnTheWayToTheHomeHasItsRow()
    {
        using var game = new HeadlessHost(new() { Start = AppEntrance.Start });
        game.RunUntil(static () => QelXMaster.IsInitializeFinished);
        game.Run(5);
        Assert.Equal([], QelXMaster.GetReportedKeyList().Except([WithoutRow]));
    }

    [Fact]
    public void EveryListedBundleShips()
    {
        using var game = new HeadlessHost(new());
        var bundles = LocalTables.Read<AssetBundleMeta>("res_asset_bundle");
        Assert.Equal(4, bundles.Count);
        Assert.All(bundles, static row => Assert.True(File.Exists(AssetBundleLoader.GetAssetBundlePath(row)), row.name));
    }
}
