using System.Text;

namespace QuietPieces.Game.Ads;

/// <summary>What became of a request to show something.</summary>
public enum AdShowResult
{
    /// <summary>The provider was asked to show it.</summary>
    Sent,
    NotReady,

    /// <summary>A gate was against it, or the layer hasn't started.</summary>
    Refused,

    /// <summary>Another one has the window.</summary>
    Busy,
}

public static partial class QelAdManager
{
    private static FullWindowTurn? _fullWindow;
    private static QelAdRewardShowListenerWrapper? _rewardWrapper;

    /// <summary>The reasons of the last request of each type that was refused.</summary>
    private static readonly string[] _refusals = ["", "", ""];

    /// <summary>Asks every gate and reports nothing.</summary>
    public static bool CanShowAd(AdType type, string adPlacement) => hasInit && !AdTypeShowIntercept(type, adPlacement, false);

    public static bool IsReady(AdType type) => hasInit && AdUnitIdContext.IsReady(type);

    /// <summary>Asks all of them, also behind one that refuses: the report names each.</summary>
    public static bool AdTypeShowIntercept(AdType type, string adPlacement, bool reportReason)
    {
        bool refused = false;
        StringBuilder? reasons = null;
        foreach (var interceptor in _showInterceptors)
        {
            if (!interceptor.OnAdShowInterceptor(type, adPlacement)) continue;
            refused = true;
            if (reportReason) (reasons ??= new()).Append(interceptor.InterceptorReason()).Append('|');
        }

        if (reasons is null) return refused;
        _refusals[(int)type] = reasons.ToString();
        AdAnalysisReport.GetEsAdReporter()?.OnAdWillShowHinder(adPlacement, type, _refusals[(int)type]);
        return true;
    }

    /// <summary>Null before the layer has started.</summary>
    public static AdTypeState? StateOf(AdType type) => hasInit ? AdUnitIdContext.StateOf(type, _refusals[(int)type]) : null;

    public static AdShowResult ShowInterstitial(string adChance)
    {
        var result = Prepare(AdType.Interstitial, adChance, out var ad);
        if (result == AdShowResult.Sent) Show(ad!, adChance);
        return result;
    }

    /// <summary>Only what was sent is answered through the listener; all else the caller knows at once.</summary>
    public static AdShowResult ShowRewarded(string adChance, QelAdRewardShowListener listener)
    {
        var result = Prepare(AdType.Reward, adChance, out var ad);
        if (result != AdShowResult.Sent) return result;
        // One that was left early is still waiting for a late reward. It would take the one of this advert.
        _rewardWrapper?.GiveUp();
        _rewardWrapper = new QelAdRewardShowListenerWrapper(listener, ad!.adUnitID);
        Dispatcher.AddQelAdListener(_rewardWrapper);
        Dispatcher.AddQelRewardedAdListener(_rewardWrapper);
        Show(ad, adChance);
        _rewardWrapper.StartWaitAdEvent();
        return result;
    }

    public static void ShowBanner(string adPlacement)
    {
        if (!hasInit || AdTypeShowIntercept(AdType.Banner, adPlacement, true)) return;
        if (RetrieveQelAd(AdUnitIdContext.GetBannerId(), AdType.Banner) is not { } banner) return;
        banner.SetAdPlacement(adPlacement);
        banner.Show();
    }

    public static void HideBanner()
    {
        if (hasInit && RetrieveQelAd(AdUnitIdContext.GetBannerId(), AdType.Banner) is QelBannerAd banner) banner.Hide();
    }

    /// <summary>The next one begins anew.</summary>
    public static void DestroyBanner()
    {
        if (!hasInit) return;
        foreach (var ad in _qelAds.Values.ToArray())
        {
            if (ad is not QelBannerAd banner) continue;
            banner.Destroy();
            _qelAds.Remove(banner.adUnitID);
        }
    }

    private static AdShowResult Prepare(AdType type, string adChance, out QelAd? ad)
    {
        ad = null;
        if (!hasInit) return AdShowResult.Refused;
        AdAnalysisReport.GetEsAdReporter()?.OnAdChance(adChance, type);
        if (AdTypeShowIntercept(type, adChance, true)) return AdShowResult.Refused;
        if (_fullWindow!.IsTaken) return AdShowResult.Busy;
        AdAnalysisReport.ReportAdWillShow(adChance, type);
        if (AdUnitIdContext.GetReadyAdTypeUnitID(type, out string unit)) ad = RetrieveQelAd(unit, type);
        return ad is null ? AdShowResult.NotReady : AdShowResult.Sent;
    }

    private static void Show(QelAd ad, string adChance)
    {
        _fullWindow!.Take();
        Dispatcher.OnAdWillShow(ad.Type, adChance);
        ad.SetAdPlacement(adChance);
        ad.Show();
    }

    /// <summary>
    /// One full-window advert at a time. Two requests of one frame both pass the gates, because the first can't have been noted yet.
    /// A provider that says nothing at all loses its turn.
    /// </summary>
    private sealed class FullWindowTurn : QelAdDefaultListener
    {
        private const float LongestSilence = 4;
        private const string Tag = "tag-fullWindow";
        private readonly Action _end;

        public FullWindowTurn() => _end = () => IsTaken = false;

        public bool IsTaken { get; private set; }

        public void Take()
        {
            IsTaken = true;
            BasicAdProvider!.DispatchAfter(LongestSilence, _end, Tag);
        }

        public override void OnAdDisplayed(QelAdInfo info)
        {
            if (info.AdType == AdType.Banner) return;
            IsTaken = true;
            BasicAdProvider!.CancelDispatchByTag(_end, Tag);
        }

        public override void OnAdHidden(QelAdInfo info) => End(info);

        public override void OnDisplayFailed(QelAdInfo info, QelAdError error) => End(info);

        private void End(QelAdInfo info)
        {
            if (info.AdType == AdType.Banner) return;
            IsTaken = false;
            BasicAdProvider!.CancelDispatchByTag(_end, Tag);
        }
    }
}
