namespace QuietPieces.Game.Ads;

/// <summary>The numbers by which tiers move.</summary>
public sealed class WaterFallConfig(
    int sessionUpgradeTimes, bool dynamicNewDemote, int baseTierLimitTimes, int upgradeLimitTimes, int demoteLimitTimes,
    List<int> upgradeEcpmBound,
    List<string> tierAdUnitIds, int startTier, AdType adType)
{
    private const float BoundOfNobody = 100;

    /// <summary>Upgrades in one run of the game.</summary>
    public int SessionUpgradeTimes => sessionUpgradeTimes;

    /// <summary>Failures of any unit count, and a success clears those of all tiers below it.</summary>
    public bool DynamicNewDemote => dynamicNewDemote;

    /// <summary>So many loads of one unit make it the first base.</summary>
    public int BaseTierLimitTimes => baseTierLimitTimes;

    /// <summary>So many loads above the bound raise the base.</summary>
    public int UpgradeLimitTimes => upgradeLimitTimes;

    /// <summary>So many failures lower it.</summary>
    public int DemoteLimitTimes => demoteLimitTimes;

    /// <summary>The cheapest first.</summary>
    public List<string> tierAdUnitIds { get; } = tierAdUnitIds;

    /// <summary>Where each cycle begins until there is a base.</summary>
    public int startTier { get; } = startTier;

    public AdType AdType => adType;

    public List<int> UpgradeECPMBound => upgradeEcpmBound;

    /// <summary>Null for banners, which have one unit.</summary>
    public static WaterFallConfig? GenerateForAdType(AdType type)
    {
        if (type == AdType.Banner) return null;
        var settings = QelAdManager.AdRepository;
        string name = type.Lower();
        return new WaterFallConfig(
            settings.GetConfigInt("dynamic_max_upgread_times", 3),
            settings.GetConfigBool("dynamic_new_demote", true),
            settings.GetConfigInt(name + "_assessment_times_initial", 1),
            settings.GetConfigInt(name + "_assessment_times_upgrade", 2),
            settings.GetConfigInt(name + "_assessment_times_demote", 2),
            QelAdManager.BasicAdProvider!.GetMatchCountryBoundEcpm(type),
            type == AdType.Reward ? settings.GetRewardWaterFallIds() : settings.GetInterstitialWaterFallIds(),
            settings.GetConfigInt(name + "_initial_adunit", 1),
            type);
    }

    /// <summary>Dearer than this, a load speaks for the next tier.</summary>
    public float GetUpgradeEcpmBound(int tier)
    {
        if (tier < 1 || tier > UpgradeECPMBound.Count) return BoundOfNobody;
        return QelAdManager.AdRepository.GetConfigInt("dynamic_ecpm_zoom", 100) / 100f * UpgradeECPMBound[tier - 1];
    }
}
