/*
 * Holds the rules by which the base tier is raised, lowered and stored. The constructor calls
 * RaiseAfterLongBreak, loads go through ForgiveFailures and WeighForUpgrade, and failures through
 * CountFailure. They share the fail counts and AdLoadedEcpmAboveBoundCount, and each change of
 * tier ends in MoveBase, which saves and reports it. Setting curTier is left to the callers.
 */
using System.Globalization;

namespace QuietPieces.Game.Ads;

// How the base tier moves.
public sealed partial class QelAdUnitIdAdTypeWaterFallStrategy
{
    private const string COLD_START_TIME_KEY = "_ad_cold_start_time_key";
    private const long Hour = 3_600_000;

    /// <summary>Loads that were dearer than the bound of the base.</summary>
    private int AdLoadedEcpmAboveBoundCount;
    /// <summary>
    /// Counts raises by dear loads and by a long break, and is never set back while this object
    /// lives.
    /// </summary>
    private int SessionBaseUpgradeCount;

    /// <summary>They count all together, not only in a row.</summary>
    private bool IsAdLoadedEcpmAboveCountTotal() => QelAdManager.AdRepository.GetConfigBool(AdType.Lower() + "_upgrade_type", false);

    /// <summary>Who was away for long may be worth more again.</summary>
    private void RaiseAfterLongBreak()
    {
        if (!HasBaseTier()) return;
        int interval = QelAdManager.AdRepository.GetConfigInt(AdType.Lower() + "_cold_start_interval", -1);
        // The order matters: the time of this start is stored only when an interval of at least 1
        // is configured.
        if (interval < 1 || HoursSinceLastStart() < interval) return;
        int target = QelAdManager.AdRepository.GetConfigInt(AdType.Lower() + "_interval_up_type", 1) switch
        {
            1 => startTier,
            2 => baseTier + 1,
            _ => baseTier,
        };
        // A break can only raise. With a base of 2 and a startTier of 4, type 1 goes to 4 and type
        // 2 to 3; a startTier of 2 changes nothing.
        if (target <= baseTier || target > tierAdUnitIds.Count) return;
        AdLoadedEcpmAboveBoundCount = 0;
        SessionBaseUpgradeCount++;
        MoveBase(target, "interval_up");
    }

    private long HoursSinceLastStart()
    {
        string key = AdType.Lower() + COLD_START_TIME_KEY;
        string stored = QelAdManager.BasicPreferences.GetString(key, "0");
        long now = QelAdUtils.GetCurrentTimestamp();
        // Overwritten on reading, so this may be asked only once per start; a second call would
        // find about 0 hours.
        QelAdManager.BasicPreferences.SetString(key, now.ToString(CultureInfo.InvariantCulture));
        // A first start or an unreadable value gives 0 hours, which is below any allowed interval.
        // Whole hours count: 23 hours and 59 minutes are 23.
        return long.TryParse(stored, CultureInfo.InvariantCulture, out long last) && last != 0 ? (now - last) / Hour : 0;
    }

    /// <summary>A success clears its own tier and those below it: they would have served as well.</summary>
    private void ForgiveFailures(string unit)
    {
        // An unknown unit gives tier 0, and nothing is cleared. A load of tier 2 out of 3 clears
        // the first two counts and keeps the third, if DynamicNewDemote is on.
        int tier = tierAdUnitIds.IndexOf(unit) + 1;
        if (_waterFallConfig.DynamicNewDemote)
        {
            for (int i = 0; i < tier; i++) adUnitIdFailCount[tierAdUnitIds[i]] = 0;
        }
        else if (tier > 0 && tier == baseTier)
        {
            adUnitIdFailCount[unit] = 0;
        }
    }

    private void WeighForUpgrade(float ecpm, bool clears)
    {
        if (!HasBaseTier() || baseTier >= tierAdUnitIds.Count) return;
        // A price equal to the bound doesn't count as dearer.
        if (ecpm > _waterFallConfig.GetUpgradeEcpmBound(baseTier)) AdLoadedEcpmAboveBoundCount++;
        else if (clears && !IsAdLoadedEcpmAboveCountTotal()) AdLoadedEcpmAboveBoundCount = 0;
        if (AdLoadedEcpmAboveBoundCount < _waterFallConfig.UpgradeLimitTimes) return;
        if (SessionBaseUpgradeCount >= _waterFallConfig.SessionUpgradeTimes)
        {
            QelAdManager.AdAnalysisReport.GetEsAdReporter()?.ReportEs("adunit_upgread_restricted", new() { ["ad_type"] = AdType.Lower() });
            return;
        }

        AdLoadedEcpmAboveBoundCount = 0;
        SessionBaseUpgradeCount++;
        MoveBase(baseTier + 1, "up");
    }

    /// <summary>The cheapest tier is never left.</summary>
    private void CountFailure(string unit)
    {
        // There is no tier to fall to, so the counts are emptied instead of growing.
        if (baseTier == 1)
        {
            Clear(adUnitIdFailCount);
            return;
        }

        if (!adUnitIdFailCount.TryGetValue(unit, out int failures)) return;
        adUnitIdFailCount[unit] = ++failures;
        // Only the base tier's own failures lower it, but other counts wait. With a limit of 3, a
        // tier that failed twice before it became the base needs one more failure to lose that
        // place.
        if (GetAdUnitIdMatchTier(unit) != baseTier || failures < _waterFallConfig.DemoteLimitTimes) return;
        adUnitIdFailCount[unit] = 0;
        MoveBase(baseTier - 1, "down");
    }

    private void MoveBase(int tier, string why)
    {
        // Compares with the old base, so it must come before the assignment. In the other mode the
        // failure has already cleared this count in OnAdLoadFailed.
        if (tier < baseTier && IsAdLoadedEcpmAboveCountTotal()) AdLoadedEcpmAboveBoundCount = 0;
        baseTier = tier;
        QelAdManager.BasicPreferences.SetInt(BaseKey, tier);
        TellBase();
        Clear(adUnitIdLoadedCount);
        QelAdManager.AdAnalysisReport.GetEsAdReporter()?.ReportEs("base_id_change",
            new() { ["ad_type"] = AdType.Lower(), ["base_id"] = tier, ["change_type"] = why });
    }

    /// <summary>Every event says from now on where the player stands.</summary>
    private void TellBase() =>
        QelAdManager.AdAnalysisReport.GetEsAdReporter()?.SetESCommonParams(AdType.Lower() + "_base_id", HasBaseTier() ? baseTier : 0);
}
