namespace QuietPieces.Game.Ads;

/// <summary>What a product has to say about interstitials.</summary>
public interface IInterstitial
{
    /// <summary>Seconds that have to lie between two of them.</summary>
    int GetIntervalWithRowKey(string adPlacement);
}

public static class InterstitialAdHelper
{
    private static IInterstitial? _handler;

    static InterstitialAdHelper() => Statics.OnReset(() => _handler = null);

    public static void RegisterProductHandler(IInterstitial? handler) => _handler = handler;

    public static IInterstitial? GetHandler() => _handler;
}
