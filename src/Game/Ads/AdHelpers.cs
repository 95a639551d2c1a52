namespace QuietPieces.Game.Ads;

/// <summary>A game may have rules of its own for how often interstitials come.</summary>
public interface IInterstitial
{
    /// <summary>Seconds.</summary>
    int GetIntervalWithRowKey(string adPlacement);
}

public static class InterstitialAdHelper
{
    private static IInterstitial? _handler;

    static InterstitialAdHelper() => Statics.OnReset(static () => _handler = null);

    public static void RegisterProductHandler(IInterstitial? handler) => _handler = handler;

    public static IInterstitial? GetHandler() => _handler;
}

public static class PimBundleIdHelper
{
    public static string GetBundleId() => QelFAppInfo.GetIdentifier();
}

/// <summary>For a button that offers a reward.</summary>
public static class PimRewardedAdPlayer
{
    /// <summary>
    /// False: there is no advert, and nothing happened. Otherwise the button is switched off until the answer, and stays off when the
    /// reward is earned.
    /// </summary>
    public static bool PlayAds(RewardAdType type, Action<bool>? onSetEnable, Action<bool>? onAdShowSuccess)
    {
        if (!VantorAdUtil.Instance.CanShowRewardAndReady) return false;
        onSetEnable?.Invoke(false);
        VantorAdUtil.Instance.ShowReward(type, success =>
        {
            if (!success) onSetEnable?.Invoke(true);
            onAdShowSuccess?.Invoke(success);
        });
        return true;
    }
}
