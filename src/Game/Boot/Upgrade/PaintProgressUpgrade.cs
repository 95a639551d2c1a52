namespace QuietPieces.Game.Boot;

/// <summary>Brings stored progress into the game's own folder.</summary>
public sealed class PaintProgressUpgrade : QelUpgradeHelper
{
    public override string GetIdentify() => nameof(PaintProgressUpgrade);

    public override IReadOnlyList<Action> GetUpgradeActions() => [upgrade1];

    private static void upgrade1()
    {
        QelLog.LogTrace(nameof(PaintProgressUpgrade));
        DataStorager.MigrateProgressData();
    }
}
