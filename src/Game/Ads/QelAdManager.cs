namespace QuietPieces.Game.Ads;

public enum AdType
{
    Banner,
    Interstitial,
    Reward,
}

/// <summary>The advert layer. There is none, so nothing can be shown.</summary>
public static class QelAdManager
{
    public static bool CanShowAd(AdType type, string placement) => false;
}

/// <summary>Hears how a rewarded advert ended.</summary>
public interface QelAdRewardShowListener
{
    void OnRewardNotReady();

    void OnRewardedReceived();

    void OnRewardCloseBeforeRewarded();
}
