namespace QuietPieces.Game.Ads;

/// <summary>Told whether a rewarded advert could be shown now.</summary>
public delegate void RewardAdRewardedVideoStateChange(bool available);

/// <summary>
/// The one door from pages to adverts. Behind it there are none yet. What a page is promised holds all the same: whoever asks gets an answer
/// exactly once, in the next frame, also when the page has gone meanwhile.
/// </summary>
public sealed class VantorAdUtil : Singleton<VantorAdUtil>
{
    private readonly List<RewardAdRewardedVideoStateChange> _stateChangeEventList = [];

    /// <summary>A rewarded advert is on the screen.</summary>
    public event Action? RewardAdShownEvent;

    public bool AdSDKEnable => false;

    public bool BannerHiddenSwitch => false;

    public int BannerShowTimes => 0;

    public decimal BannerShowRevenues => 0;

    public bool CanShowRewardAndReady => false;

    /// <summary>The name of an opportunity in tables and reports.</summary>
    public static string FormatChanceName(InterstitialOpportunity opportunity) => opportunity switch
    {
        InterstitialOpportunity.ChangePenFirst => "changepen_first",
        InterstitialOpportunity.ChangePenOther => "changepen_other",
        InterstitialOpportunity.Progress => "progress_gift",
        InterstitialOpportunity.FixedPropClick => "manual_tool_popup",
        InterstitialOpportunity.FloatPropClick => "jigsaw_float_hints",
        InterstitialOpportunity.ToolsUsePerPic => "tools_use_perpic",
        _ => QelUtils.UpperCamelToUnderline(opportunity.ToString()),
    };

    public static void LogToolsGetAppAction(RewardAdType type)
    {
        QelAppLogUtil.LogAppAction("tools_get", QelAppLogUtil.PLATFORM_FLURRY, "source", type.Name);
        QelAppLogUtil.LogAppAction("tools_get", QelAppLogUtil.PLATFORM_ES, "source", type.Name);
    }

    public bool CanShowInterstitial(InterstitialOpportunity opportunity) => false;

    public bool CanShowInterstitialAndReady(InterstitialOpportunity opportunity) => false;

    public void ShowInterstitial(InterstitialOpportunity opportunity, Action? callback = null)
    {
        if (callback is not null) Later.After(0, callback);
    }

    /// <summary>True: the reward is earned.</summary>
    public void ShowReward(RewardAdType type, Action<bool> callback) => Later.After(0, () => callback(false));

    public void ShowReward(RewardAdType type, QelAdRewardShowListener listener) => Later.After(0, listener.OnRewardNotReady);

    public void ShowBanner() { }

    public void HideBanner() { }

    public void DestroyBanner() { }

    public void AddBannerAdStatusListener(Action<bool> listener) { }

    public void RemoveBannerAdStatusListener(Action<bool> listener) { }

    /// <summary>Tells all listeners at once how things stand.</summary>
    public void AddAdStateChangeListener(RewardAdRewardedVideoStateChange listener)
    {
        if (!_stateChangeEventList.Contains(listener)) _stateChangeEventList.Add(listener);
        foreach (var each in _stateChangeEventList.ToArray()) each(CanShowRewardAndReady);
    }

    public void RemoveAdStateChangeListener(RewardAdRewardedVideoStateChange listener) => _stateChangeEventList.Remove(listener);

    public void InvokeRewardShowEvent() => RewardAdShownEvent?.Invoke();
}
