namespace QuietPieces.Game.Ads;

/// <summary>The game's side of the advert layer.</summary>
public static class QelSDkApplication
{
    /// <summary>What the layer adds to every event of the game's own channel.</summary>
    public static IReadOnlyDictionary<string, object?> escommonParam { get; } = new Dictionary<string, object?>();
}
