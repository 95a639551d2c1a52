namespace QuietPieces.Game.Gallery;

/// <summary>Numbers of the tables that mean something to the game.</summary>
public static class SpecialConfigValue
{
    /// <summary>The theme of the pictures that were presents.</summary>
    public const int BonusCategoryID = 888;
}
