namespace QuietPieces.Game.Ads;

/// <summary>Each type has a switch. It is read once: what has begun with adverts ends with them.</summary>
public sealed class QelAdTypeConfigInterceptor : IAdLoadInterceptor, IAdShowInterceptor
{
    /// <summary>By type.</summary>
    private readonly bool[] _switches = [IsOn(AdType.Banner), IsOn(AdType.Interstitial), IsOn(AdType.Reward)];

    public bool AdTypeSwitch(AdType type) => _switches[(int)type];

    public bool OnAdLoadInterceptor(AdType type) => !AdTypeSwitch(type);

    public bool OnAdShowInterceptor(AdType type, string adPlacement) => !AdTypeSwitch(type);

    public string InterceptorReason() => "AdType Config False Intercept";

    private static bool IsOn(AdType type) => PimAdConfigMetaManager.Instance.GetAdConfigBooleanValue(type.Lower(), "switch", false);
}

/// <summary>So many of a type in a day, and no more.</summary>
public sealed class QelAdTypeShowLimitCountInterceptor : QelAdDefaultListener, IAdLoadInterceptor, IAdShowInterceptor
{
    private const int NoLimit = 10_000;
    private const int Unread = -1;
    private static readonly string[] CountKeys = AdTypes.Keys(static type => $"max_limit_{type}_count");
    private static readonly string[] LimitKeys = AdTypes.Keys(static type => type.Lower() + "_daily_show_limit");

    /// <summary>By type; pages ask too often for a look into the store each time.</summary>
    private readonly int[] ADCounterMap = [Unread, Unread, Unread];

    public QelAdTypeShowLimitCountInterceptor() => TimeManager.Instance.Register(OnDayChange, sticky: true);

    public int CountOf(AdType type) =>
        ADCounterMap[(int)type] == Unread ? ADCounterMap[(int)type] = QelPreferences.GetInt(CountKeys[(int)type]) : ADCounterMap[(int)type];

    public override void OnAdDisplayed(QelAdInfo info)
    {
        int count = CountOf(info.AdType) + 1;
        ADCounterMap[(int)info.AdType] = count;
        QelPreferences.SetInt(CountKeys[(int)info.AdType], count);
        if (count == LimitOf(info.AdType))
        {
            QelAppLogUtil.LogAppAction("ad_daily_show_limit", QelAppLogUtil.PLATFORM_ES, "ad_type", info.AdType.ToString());
        }
    }

    public bool OnAdLoadInterceptor(AdType type) => CountOf(type) >= LimitOf(type);

    public bool OnAdShowInterceptor(AdType type, string adPlacement) => OnAdLoadInterceptor(type);

    public string InterceptorReason() => "AdType Show Count Limit Intercept";

    private static int LimitOf(AdType type) => QelXMaster.GameConfigIntValue(LimitKeys[(int)type], NoLimit);

    private void OnDayChange(int day)
    {
        foreach (var type in AdTypes.All)
        {
            ADCounterMap[(int)type] = 0;
            QelPreferences.SetInt(CountKeys[(int)type], 0);
        }
    }
}
