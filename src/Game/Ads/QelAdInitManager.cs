namespace QuietPieces.Game.Ads;

/// <summary>Starts the advert layer and counts what it shows. There is nothing to start yet.</summary>
public static class QelAdInitManager
{
    public static void Init(Action? setAdvertiserTrackingEnabled = null) { }

    public static void onBannerShow() { }

    public static void onInterstitialShow() { }

    public static void onRewardShow() { }
}
