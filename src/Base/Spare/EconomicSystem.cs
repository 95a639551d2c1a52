namespace QuietPieces.Base.Spare;

/// <summary>Coins. This game has none.</summary>
public static class EconomicSystem
{
    public static bool Enabled() => false;
}
