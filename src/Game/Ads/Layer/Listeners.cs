/*
 * Contracts through which the layer tells others about adverts, split by kind of event so that a
 * class takes on just the kinds it wants. QelAdListenerDispatcher keeps a separate list for five
 * of them and calls them from jobs on the main thread. A class with several of these roles has to
 * be added to the list of each.
 */
namespace QuietPieces.Game.Ads;

public interface QelAdListener
{
    void OnAdLoaded(QelAdInfo info);

    /// <summary>
    /// For a banner the dispatcher calls this right after OnAdLoaded, with the same info.
    /// </summary>
    void OnAdDisplayed(QelAdInfo info);

    void OnAdHidden(QelAdInfo info);

    void OnAdClick(QelAdInfo info);

    /// <summary>
    /// The dispatcher passes error.Message as the message, so both say the same.
    /// </summary>
    void OnAdLoadFailed(string message, QelAdError error);

    void OnDisplayFailed(QelAdInfo info, QelAdError error);
}

public interface QelAdRequestStartedListener
{
    void onAdRequestStarted(string adUnitId, AdType type);
}

public interface QelAdRevenueListener
{
    void onAdRevenuePaid(QelAdInfo info);
}

public interface QelAdViewListener
{
    void OnAdExpanded(QelAdInfo info);

    void OnAdCollapsed(QelAdInfo info);
}

public interface QelRewardedAdListener
{
    void OnUserRewarded(QelAdInfo info, QelReward reward);
}

public interface QelAdWillShowListener
{
    void OnAdWillShow(AdType type, string adPlacement);
}

/// <summary>Hears how a rewarded advert ended: one of the three, once.</summary>
public interface QelAdRewardShowListener
{
    void OnRewardNotReady();

    void OnRewardedReceived();

    void OnRewardCloseBeforeRewarded();
}

/// <summary>Hears everything and does nothing. Listeners that need only some of it derive from here.</summary>
public class QelAdDefaultListener : QelAdListener
{
    public virtual void OnAdLoaded(QelAdInfo info) { }

    public virtual void OnAdDisplayed(QelAdInfo info) { }

    public virtual void OnAdHidden(QelAdInfo info) { }

    public virtual void OnAdClick(QelAdInfo info) { }

    public virtual void OnAdLoadFailed(string message, QelAdError error) { }

    public virtual void OnDisplayFailed(QelAdInfo info, QelAdError error) { }
}
