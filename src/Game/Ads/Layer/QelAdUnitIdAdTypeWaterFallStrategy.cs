/*
 * Walks through a list of units by tier and remembers which tier suits the player. GetUnitId gives
 * the unit of curTier; OnAdLoadFailed moves it down, and OnAdLoaded sets it back to the base or,
 * while there is none, to startTier. Without a base, adUnitIdLoadedCount collects loads until one
 * unit has enough to become it. With one, prices and failures are weighed by the methods that move
 * the base. Tiers count from 1, list positions from 0.
 */
using System.Globalization;

namespace QuietPieces.Game.Ads;

/// <summary>
/// Units in tiers, the cheapest first. A cycle of loads begins at the base tier and falls by one with each failure. The base is learnt:
/// dear loads raise it, failures lower it, and it lasts.
/// </summary>
public sealed partial class QelAdUnitIdAdTypeWaterFallStrategy : QelAdTypeFindStrategy, IQelAlternateLoadedListener
{
    private const int NoTier = -1;
    private readonly WaterFallConfig _waterFallConfig;
    private readonly Dictionary<string, int> adUnitIdFailCount = [];
    private readonly Dictionary<string, int> adUnitIdLoadedCount = [];

    public QelAdUnitIdAdTypeWaterFallStrategy(AdType type)
    {
        _waterFallConfig = WaterFallConfig.GenerateForAdType(type)!;
        (AdType, tierAdUnitIds, startTier) = (type, _waterFallConfig.tierAdUnitIds, _waterFallConfig.startTier);
        // Gives each unit a 0, as later lookups take a missing key to mean a foreign unit.
        Clear(adUnitIdFailCount);
        Clear(adUnitIdLoadedCount);
        baseTier = QelAdManager.BasicPreferences.GetInt(BaseKey, NoTier);
        // Needs the stored base and may change it, so it stands between reading the base and
        // setting curTier.
        RaiseAfterLongBreak();
        curTier = HasBaseTier() ? baseTier : startTier;
        TellBase();
    }

    public List<string> tierAdUnitIds { get; set; }

    public AdType AdType { get; }

    public int startTier { get; }

    /// <summary>The one to load next.</summary>
    public int curTier { get; private set; }

    public int baseTier { get; private set; }

    private string BaseKey => "unit_id_base_level_" + AdType.Lower();

    public string StrategyName() => "Layer";

    public string GetUnitId()
    {
        if (tierAdUnitIds.Count == 0) return "";
        // Writes the clamped tier back, so asking for the unit can change curTier.
        curTier = Math.Clamp(curTier, 1, tierAdUnitIds.Count);
        return tierAdUnitIds[curTier - 1];
    }

    public bool GetReadyUnitID(out string adUnitId)
    {
        foreach (string unit in tierAdUnitIds)
        {
            if (!QelAdManager.Sdk.IsReady(AdType, unit)) continue;
            adUnitId = unit;
            return true;
        }

        adUnitId = "";
        return false;
    }

    public bool IsReady() => GetReadyUnitID(out _);

    public bool IsMatchAdUnitId(string adUnitId) => tierAdUnitIds.Contains(adUnitId);

    /// <summary>
    /// The first unit is the lowest tier, with nothing left to fall to.
    /// </summary>
    public bool IsFinalRequest(string adUnitId) => tierAdUnitIds.Count > 0 && tierAdUnitIds[0] == adUnitId;

    public void OnAdLoaded(QelAdInfo info)
    {
        string unit = info.AdUnitId;
        ForgiveFailures(unit);
        if (HasBaseTier())
        {
            // May raise the base, in which case the next line already goes to the new tier.
            WeighForUpgrade(info.Ecpm(), clears: true);
            curTier = baseTier;
            return;
        }

        if (!adUnitIdLoadedCount.TryGetValue(unit, out int loads)) return;
        adUnitIdLoadedCount[unit] = ++loads;
        // With a startTier of 3 and a limit of 2, the first load of tier 2 sends curTier back to
        // 3; the second makes 2 the base.
        if (loads < _waterFallConfig.BaseTierLimitTimes)
        {
            curTier = startTier;
            return;
        }

        MoveBase(GetAdUnitIdMatchTier(unit), "initial");
        curTier = baseTier;
    }

    public void OnAdLoadFailed(QelAdError error)
    {
        if (HasBaseTier() && error.MatchWaterFallFailErrorType())
        {
            // Unless loads count in total, a failure breaks the row of dear loads.
            if (!IsAdLoadedEcpmAboveCountTotal()) AdLoadedEcpmAboveBoundCount = 0;
            if (_waterFallConfig.DynamicNewDemote || GetAdUnitIdMatchTier(error.adUnitId) == baseTier) CountFailure(error.adUnitId);
        }

        // Falls with or without a base. At tier 1 it stays there until a load succeeds or the
        // alternate raises the base.
        if (curTier > 1) curTier--;
    }

    /// <summary>What the alternate unit earns speaks for the next tier, too. What it doesn't earn says nothing.</summary>
    public void OnAlternateSuccess(QelAdInfo info)
    {
        int before = baseTier;
        WeighForUpgrade(info.Ecpm(), clears: false);
        // Without a raise, a fall through the tiers that is under way goes on undisturbed.
        if (baseTier > before) curTier = baseTier;
    }

    /// <summary>
    /// A stored base above the number of tiers counts as none: with 5 stored and 3 tiers, the
    /// learning begins anew.
    /// </summary>
    public bool HasBaseTier() => baseTier >= 1 && baseTier <= tierAdUnitIds.Count;

    public override string ToString()
    {
        string text = $"[WaterFall-{AdType}] Cur Tier {curTier}, Base {baseTier}  Base DownFaileCount {Join(adUnitIdFailCount)}  ";
        return text + $"To Set Base Success Count {Join(adUnitIdLoadedCount)}  Total Up Count {SessionBaseUpgradeCount} "
            + $",Base Try Up ECPM Above {AdLoadedEcpmAboveBoundCount}";
    }

    private static string Join(Dictionary<string, int> counts) =>
        string.Join('-', counts.Select(static entry => string.Create(CultureInfo.InvariantCulture, $"[{entry.Key}, {entry.Value}]")));

    /// <summary>
    /// An unknown unit is taken for tier 1, unlike in ForgiveFailures, where it is tier 0.
    /// </summary>
    private int GetAdUnitIdMatchTier(string unit) => Math.Max(0, tierAdUnitIds.IndexOf(unit)) + 1;

    private void Clear(Dictionary<string, int> counts)
    {
        foreach (string unit in tierAdUnitIds) counts[unit] = 0;
    }
}
