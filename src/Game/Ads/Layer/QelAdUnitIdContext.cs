/*
 * Passes questions about units to one of three finders and changes between them with the player's
 * status. All three are built at the start, but only the one in _finderStrategy is enabled.
 * OnQelAdUserStatusChange disables the old one before it enables the next, and the others keep
 * what they have learnt until their turn comes.
 */
namespace QuietPieces.Game.Ads;

/// <summary>Says which unit is loaded and which is shown. Players of whom the maker has a verdict get units of their own.</summary>
public sealed class QelAdUnitIdContext
{
    private readonly QelAdUnitIdWaterFallStrategy _waterFallStrategy = new();
    private readonly QelAdUnitIdCommonFinderStrategy _garbageAdUnitIdStrategy = new(QelAdManager.AdRepository.GetGarbageIds());
    private readonly QelAdUnitIdCommonFinderStrategy _maliciousAdUnitIdStrategy = new(QelAdManager.AdRepository.GetMaliciousIds());
    private QelAdUnitIdFinderStrategy _finderStrategy;

    public QelAdUnitIdContext()
    {
        _finderStrategy = _waterFallStrategy;
        _finderStrategy.Enable();
    }

    public void SetAdProtection(AdProtection protection) => OnQelAdUserStatusChange(protection.GetUserAdStatus());

    /// <summary>False: all stays as it was.</summary>
    public bool OnQelAdUserStatusChange(QelAdUserStatus status)
    {
        // An unlisted status gives null and leaves the present finder in place.
        QelAdUnitIdFinderStrategy? next = status switch
        {
            QelAdUserStatus.Normal => _waterFallStrategy,
            QelAdUserStatus.Garbage => _garbageAdUnitIdStrategy,
            QelAdUserStatus.Malicious => _maliciousAdUnitIdStrategy,
            _ => null,
        };
        if (next is null || ReferenceEquals(next, _finderStrategy)) return false;
        // The banner on show belongs to the old finder's unit, so it goes before the change.
        QelAdManager.DestroyBanner();
        // Disabled before the field changes, so that the retry policies of two finders don't run
        // side by side.
        _finderStrategy.Disable();
        _finderStrategy = next;
        next.Enable();
        return true;
    }

    /// <summary>
    /// Goes to the waterfall even while another finder is active, so that it is ready if the status
    /// returns to normal.
    /// </summary>
    public void OnSDKInitSuccess() => _waterFallStrategy.OnSDKInitSuccess();

    public string GetBannerId() => _finderStrategy.GetBannerId();

    public List<string> GetSessionStartLoadAdTypeUnitIds(AdType type) => _finderStrategy.GetSessionStartLoadAdTypeUnitId(type);

    public bool GetReadyAdTypeUnitID(AdType type, out string adUnitId) => _finderStrategy.GetReadyUnitID(type, out adUnitId);

    public bool IsReady(AdType type) => _finderStrategy.IsReady(type);

    public bool IsAdTypeFinderStrategyReady(AdType type, string adUnitID) => _finderStrategy.IsAdTypeFinderStrategyReady(type, adUnitID);

    public void OnAdRequestStart(AdType type, string adUnitId) => _finderStrategy.OnAdRequestStart(type, adUnitId);

    public AdTypeState StateOf(AdType type, string lastRefusal)
    {
        int shown = FloorLimitUserInfo.GetFloorLimitUserInfo().GetTodayDisplayAdCount(type);
        bool learns = ReferenceEquals(_finderStrategy, _waterFallStrategy);
        // Only the waterfall has tiers, a price range and a floor to tell of. The other two fill
        // these places with 0 and null.
        if (learns) return _waterFallStrategy.Of(type).StateOf("waterfall", shown, lastRefusal);
        string finder = ReferenceEquals(_finderStrategy, _garbageAdUnitIdStrategy) ? "garbage" : "malicious";
        return new(finder, "Common", _finderStrategy.GetUnitId(type), 0, 0, null, 0, 0, IsReady(type), shown, lastRefusal);
    }
}
