namespace QuietPieces.Game.Ads;

/// <summary>
/// Turns the events of one rewarded advert into one answer. A reward may come a little after the advert has gone, and some providers say
/// nothing at all: both are waited for, but not for long.
/// </summary>
public sealed class QelAdRewardShowListenerWrapper : QelAdDefaultListener, QelRewardedAdListener
{
    private const float Patience = 2;
    private const string waitRewardActionTag = "tag-waitReward";
    private const string waitRewardEventTag = "tag-waitRewardEvent";
    private readonly string _unit;
    private readonly Action _waitReward;
    private readonly Action _waitEvent;
    private QelAdRewardShowListener? _listener;
    private bool hasReceivedReward;
    private int waitAdEventCount;

    public QelAdRewardShowListenerWrapper(QelAdRewardShowListener listener, string unit)
    {
        (_listener, _unit) = (listener, unit);
        (_waitReward, _waitEvent) = (WaitRewardedAction, WaitAdEventAction);
    }

    private static IBasicAdProvider Provider => QelAdManager.BasicAdProvider!;

    public void StartWaitAdEvent() => Provider.DispatchAfter(Patience, _waitEvent, waitRewardEventTag);

    public void WaitAdEventAction()
    {
        if (++waitAdEventCount > 1) WaitRewardedAction();
        else StartWaitAdEvent();
    }

    public void WaitRewardedAction()
    {
        var listener = _listener;
        Clear();
        listener?.OnRewardCloseBeforeRewarded();
    }

    /// <summary>The player asks for another one already.</summary>
    public void GiveUp() => WaitRewardedAction();

    public override void OnAdDisplayed(QelAdInfo info)
    {
        if (!IsOwn(info)) return;
        if (!hasReceivedReward) Provider.DispatchAfter(Patience, _waitReward, waitRewardActionTag);
        StopWaitingForEvents();
    }

    public override void OnAdHidden(QelAdInfo info)
    {
        if (IsOwn(info)) StopWaitingForEvents();
    }

    public override void OnDisplayFailed(QelAdInfo info, QelAdError error)
    {
        if (IsOwn(info)) WaitRewardedAction();
    }

    public void OnUserRewarded(QelAdInfo info, QelReward reward)
    {
        if (!IsOwn(info) || hasReceivedReward) return;
        hasReceivedReward = true;
        var listener = _listener;
        Clear();
        listener?.OnRewardedReceived();
    }

    /// <summary>First of all: whatever the listener does now, it is told nothing more.</summary>
    private void Clear()
    {
        QelAdManager.Dispatcher.RemoveQelAdListener(this);
        QelAdManager.Dispatcher.RemoveQelRewardedAdListener(this);
        StopWaitingForEvents();
        Provider.CancelDispatchByTag(_waitReward, waitRewardActionTag);
        _listener = null;
    }

    private void StopWaitingForEvents() => Provider.CancelDispatchByTag(_waitEvent, waitRewardEventTag);

    /// <summary>A banner that loads meanwhile, or another unit, says nothing about this advert.</summary>
    private bool IsOwn(QelAdInfo info) => info.AdType == AdType.Reward && info.AdUnitId == _unit;
}
