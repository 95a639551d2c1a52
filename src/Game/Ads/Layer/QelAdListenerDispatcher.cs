/*
 * Stands between the provider, which may call from any thread, and the listeners, which are called
 * on the main one. Each provider callback converts its data at once, then Tell queues a job that
 * walks the list for that kind of event. The lists belong to the main thread: the jobs read them
 * there, and nothing locks them. BasicAdProvider must be set before the first event, since Tell
 * queues through it.
 */
namespace QuietPieces.Game.Ads;

/// <summary>Brings what the provider tells to everybody who listens, on the main thread, in the order in which they came.</summary>
public sealed class QelAdListenerDispatcher : IMediationListener
{
    private readonly List<QelAdListener> _adListeners = [];
    private readonly List<QelAdWillShowListener> _willShowListeners = [];
    private readonly List<QelAdRevenueListener> _revenueListeners = [];
    private readonly List<QelAdRequestStartedListener> _requestStartedListeners = [];
    private readonly List<QelRewardedAdListener> _rewardedListeners = [];

    public QelAdListenerDispatcher(IMediationSdk sdk)
    {
        // Log is made by its property initialiser, which runs before this body, so it can be added
        // here and stands ahead of listeners added later.
        _adListeners.Add(Log);
        _willShowListeners.Add(Log);
        _revenueListeners.Add(Log);
        _requestStartedListeners.Add(Log);
        _rewardedListeners.Add(Log);
        // Comes last because the provider may call from another thread as soon as it knows this
        // object; by then each list is filled.
        sdk.Listen(this);
    }

    /// <summary>The first in every line.</summary>
    public QelAdListenerLog Log { get; } = new();

    /// <summary>
    /// The Add and Remove methods change the lists directly and without a lock, so call them on the
    /// main thread, where Tell's jobs read them.
    /// </summary>
    public void AddQelAdListener(QelAdListener listener) => Add(_adListeners, listener);

    public void AddQelRevenueListener(QelAdRevenueListener listener) => Add(_revenueListeners, listener);

    public void AddQelRewardedAdListener(QelRewardedAdListener listener) => Add(_rewardedListeners, listener);

    public void AddQelAdWillShowListener(QelAdWillShowListener listener) => Add(_willShowListeners, listener);

    public void AddQelRequestStartedListener(QelAdRequestStartedListener listener) => Add(_requestStartedListeners, listener);

    public void RemoveQelAdListener(QelAdListener listener) => _adListeners.Remove(listener);

    public void RemoveQelAdWillShowListener(QelAdWillShowListener listener) => _willShowListeners.Remove(listener);

    public void RemoveQelAdRequestStartedListener(QelAdRequestStartedListener listener) => _requestStartedListeners.Remove(listener);

    public void RemoveQelRevenueListener(QelAdRevenueListener listener) => _revenueListeners.Remove(listener);

    public void RemoveQelRewardedAdListener(QelRewardedAdListener listener) => _rewardedListeners.Remove(listener);

    /// <summary>
    /// Called by the layer itself, not by the provider. It is queued like the rest, so listeners
    /// hear of it after this call has returned.
    /// </summary>
    public void OnAdWillShow(AdType type, string adPlacement) =>
        Tell(_willShowListeners, listener => listener.OnAdWillShow(type, adPlacement));

    public void RequestStarted(AdType type, string unit) =>
        Tell(_requestStartedListeners, listener => listener.onAdRequestStarted(unit, type));

    /// <summary>A banner is seen as soon as it is there.</summary>
    public void Loaded(AdType type, MediationAd ad)
    {
        // Converted outside the queued job, so EventTime is the moment of the provider's call and
        // the listeners share one object.
        var info = QelAdInfo.ConvertFrom(ad, type);
        Tell(_adListeners, listener => listener.OnAdLoaded(info));
        // This is a second job, so the whole list has heard OnAdLoaded before the first listener
        // hears OnAdDisplayed.
        if (type == AdType.Banner) Tell(_adListeners, listener => listener.OnAdDisplayed(info));
    }

    public void LoadFailed(AdType type, string unit, MediationError error)
    {
        var told = QelAdError.ConvertFrom(error, unit, type);
        Tell(_adListeners, listener => listener.OnAdLoadFailed(told.Message, told));
    }

    public void Displayed(AdType type, MediationAd ad)
    {
        var info = QelAdInfo.ConvertFrom(ad, type);
        Tell(_adListeners, listener => listener.OnAdDisplayed(info));
    }

    public void DisplayFailed(AdType type, MediationAd ad, MediationError error)
    {
        var info = QelAdInfo.ConvertFrom(ad, type);
        // The unit comes from the advert, as the error doesn't name one.
        var told = QelAdError.ConvertFrom(error, ad.Unit, type);
        Tell(_adListeners, listener => listener.OnDisplayFailed(info, told));
    }

    public void Clicked(AdType type, MediationAd ad)
    {
        var info = QelAdInfo.ConvertFrom(ad, type);
        Tell(_adListeners, listener => listener.OnAdClick(info));
    }

    public void RevenuePaid(AdType type, MediationAd ad)
    {
        var info = QelAdInfo.ConvertFrom(ad, type);
        Tell(_revenueListeners, listener => listener.onAdRevenuePaid(info));
    }

    public void ReceivedReward(MediationAd ad, string label, int amount)
    {
        // The provider gives no type with a reward, so it is set here.
        var info = QelAdInfo.ConvertFrom(ad, AdType.Reward);
        var reward = new QelReward(label, amount);
        Tell(_rewardedListeners, listener => listener.OnUserRewarded(info, reward));
    }

    public void Hidden(AdType type, MediationAd ad)
    {
        var info = QelAdInfo.ConvertFrom(ad, type);
        Tell(_adListeners, listener => listener.OnAdHidden(info));
    }

    private static void Add<T>(List<T> listeners, T listener)
    {
        // Adding a listener twice has no effect: it hears an event once, and a single Remove is
        // enough to take it out.
        if (!listeners.Contains(listener)) listeners.Add(listener);
    }

    /// <summary>
    /// Over a copy: who leaves meanwhile hears no more, and moves no other out of the line. One that throws is reported, and the next
    /// one hears it all the same: the answer that a player waits for comes last.
    /// </summary>
    private static void Tell<T>(List<T> listeners, Action<T> tell) => QelAdManager.BasicAdProvider!.QueueOnMainThread(_ =>
    {
        // Without the copy, a listener that adds or removes one during its call would make the
        // loop throw. One that is added meanwhile isn't in the copy and hears from the next job
        // on.
        foreach (var listener in listeners.ToArray())
        {
            // With Log, A and B in the list, A may remove B during its call. B is still in the
            // copy, but no longer in the list, so it is skipped.
            if (!listeners.Contains(listener)) continue;
            try
            {
                tell(listener);
            }
            catch (Exception e)
            {
                AdLogger.LogFatal("A listener of adverts failed", e);
            }
        }
    }, null);
}
