namespace QuietPieces.Game.Ads;

/// <summary>What the player is held to be. The numbers are those of reports.</summary>
public enum QelAdUserStatus
{
    Normal,

    /// <summary>Sees adverts without looking at them.</summary>
    Garbage,

    /// <summary>Clicks on them to do harm.</summary>
    Malicious,
}

/// <summary>Chooses the unit for every type.</summary>
public interface QelAdUnitIdFinderStrategy
{
    string GetBannerId();

    string GetUnitId(AdType type);

    List<string> GetSessionStartLoadAdTypeUnitId(AdType type);

    bool GetReadyUnitID(AdType type, out string adUnitID);

    bool IsReady(AdType type);

    /// <summary>Whether the unit's provider has one to show.</summary>
    bool IsAdTypeFinderStrategyReady(AdType type, string adUnitID);

    void OnAdRequestStart(AdType type, string adUnitId);

    void Enable();

    void Disable();
}

/// <summary>Chooses the unit for one type.</summary>
public interface QelAdTypeFindStrategy
{
    string StrategyName();

    /// <summary>The one to load now. Empty: there is none.</summary>
    string GetUnitId();

    bool GetReadyUnitID(out string adUnitId);

    bool IsReady();

    void OnAdLoaded(QelAdInfo info);

    /// <summary>The unit is to blame.</summary>
    void OnAdLoadFailed(QelAdError error);

    bool IsMatchAdUnitId(string adUnitId);

    /// <summary>There is nothing else to try: the next load waits.</summary>
    bool IsFinalRequest(string adUnitId);
}

/// <summary>Learns from what is paid elsewhere.</summary>
public interface IQelAlternateLoadedListener
{
    void OnAlternateSuccess(QelAdInfo info);
}

/// <summary>One unit, always the same.</summary>
public class QelAdTypeCommonFinderStrategy(AdType type, string unit) : QelAdTypeFindStrategy
{
    protected AdType Type => type;

    protected string Unit => unit;

    public virtual string StrategyName() => "Common";

    public string GetUnitId() => unit;

    public bool GetReadyUnitID(out string adUnitId)
    {
        adUnitId = unit;
        return IsReady();
    }

    /// <summary>A banner is never ready: it is there, or it isn't.</summary>
    public bool IsReady() => type != AdType.Banner && unit.Length > 0 && QelAdManager.Sdk.IsReady(type, unit);

    public virtual void OnAdLoaded(QelAdInfo info) { }

    public virtual void OnAdLoadFailed(QelAdError error) { }

    public bool IsMatchAdUnitId(string adUnitId) => unit == adUnitId;

    public virtual bool IsFinalRequest(string adUnitId) => true;
}
