namespace QuietPieces.Base.Core;

/// <summary>Coins. This game has none.</summary>
public static class EconomicSystem
{
    public static bool Enabled() => false;
}
