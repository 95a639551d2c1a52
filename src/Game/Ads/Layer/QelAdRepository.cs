/*
 * Names the key and the fallback of each setting and reads it from xMaster at the moment of the
 * question; only the dynamic price row comes from the provider. Most getters join the type's
 * lower-case name to an ending and go through Bool, Int or Text, which fall back to false, 0 and
 * an empty string. Keys that pass through Tried differ in a debug product, the others are shared
 * by both.
 */
namespace QuietPieces.Game.Ads;

/// <summary>All settings of the layer. Nothing is kept: new tables count from the next question on.</summary>
public sealed class QelAdRepository(bool isDebugProduct, IXMaster xMaster, IBasicAdProvider provider)
{
    /// <summary>No network, too slow a network, no answer: none of it says anything about a unit.</summary>
    private static readonly int[] NotTheUnitsFault = [-1000, -1001, -1009];

    public string GetAamzonAppId() => Text("amazon_app_id");

    public string GetAmazonBannerId() => Text("amazon_slot_id_banner");

    public string GetAmazonInterstitialId() => Text("amazon_slot_id_int");

    public string GetAmazonRewardId() => Text("amazon_slot_id_rew");

    /// <summary>Bids before a load.</summary>
    public bool EnableAmazon() => GetConfigBool("amazon_sdk_switch", false);

    /// <summary>
    /// The built-in codes count only while the setting gives null. A list that is set replaces them
    /// whole, so it must repeat those that should still be excluded.
    /// </summary>
    public int[] GetExcludeErrorType() => xMaster.GetGameIntArrayValue("dynamic_demote_code_exclude", null) ?? NotTheUnitsFault;

    public bool IsBannerManualRefresh() => GetConfigBool("banner_client_refresh_switch", false);

    /// <summary>How long a banner of this network stays.</summary>
    public int GetBannerManualRefreshSecond(string networkName)
    {
        // Lower case first, because the comparison below heeds case: "AdMob" matches and stays 29
        // by default, a network with neither word in its name 14.
        string name = networkName.ToLowerInvariant();
        return name.Contains("admob") || name.Contains("google")
            ? GetConfigInt("banner_refresh_interval_admob", 29)
            : GetConfigInt("banner_refresh_interval_notadmob", 14);
    }

    public string GetVerveId3() => Text("verve_id_3");

    public string GetBannerID() => Text(Tried("ad_banner_id"));

    /// <summary>Banner, interstitial, reward: the units of players who are held to be of no worth.</summary>
    public List<string> GetGarbageIds() => Ids("garbage");

    public List<string> GetMaliciousIds() => Ids("malicious");

    public List<string> GetInterstitialWaterFallIds() => WaterFallIds(AdType.Interstitial);

    public List<string> GetRewardWaterFallIds() => WaterFallIds(AdType.Reward);

    /// <summary>
    /// Has no separate key for a debug product, unlike GetDynamicAdTypeID.
    /// </summary>
    public string GetAlternateUnitId(AdType type) => Text($"ad_{type.Lower()}_id_w");

    public bool IsOpenAlternate(AdType type) => Bool(type, "_winner_switch");

    public string GetDynamicAdTypeID(AdType type) => Text(Tried($"request_ad_{type.Lower()}_id"));

    public bool GetDynamicAdTypeSwitch(AdType type) => Bool(type, "_max_switch");

    /// <summary>
    /// GeneratePriceRange knows 1 and 3 as ways of its own to set the floor after a fill; any other
    /// number, also the 0 of a missing setting, takes the plain way.
    /// </summary>
    public int GetDynamicAdTypeUpType(AdType type) => Int(type, "_request_up_type_v2");

    public bool GetDynamicAdTypeCeilingType(AdType type) => Bool(type, "_request_ceiling_type");

    /// <summary>
    /// LowerCeiling treats 2 and 3 specially, and any other number as one plain step down.
    /// </summary>
    public int GetDynamicAdTypeDownType(AdType type) => Int(type, "_request_down_type");

    public bool GetFloorLimitSwitch(AdType type) => Bool(type, "_request_floor_switch");

    public int GetFloorLimitSwitchShowCount(AdType type) => Int(type, "_request_floor_switch_show");

    public int GetFloorLimitShowType(AdType type) => Int(type, "_request_floor_switch_type");

    public int GetFloorLimitRequestNumberWindow(AdType type) => Int(type, "_request_number_window");

    public int GetFloorLimitRequestNumber(AdType type) => Int(type, "_request_number");

    public float GetFloorLimitRequestECPMAvg(AdType type) => xMaster.GetGameFloatValue(type.Lower() + "_request_ecpm_avg", 0);

    public bool GetNewUserStrategySwitch(AdType type) => Bool(type, "_newuser_switch");

    public string GetNewUserAdUnitId(AdType type) => Text(type.Lower() + "_newuser_id");

    public int GetNewUserShowCount(AdType type) => Int(type, "_newuser_show");

    public int GetNewUserFailCount(AdType type) => Int(type, "_newuser_fail");

    public int GetAdTypeRequestStartTime(AdType type) => Int(type, "_request_time");

    /// <summary>
    /// The row is fetched anew with each call. QelAdTypeDynamicStrategy keeps its own until
    /// InitParams runs again.
    /// </summary>
    public AdTypeDynamicConfig GetAdTypeDynamicConfig(AdType type) => provider.GetAdTypeDynamicConfig(type);

    public string GetLowerAdTypeStr(AdType type) => type.Lower();

    public int GetConfigInt(string key, int otherwise) => xMaster.GetGameIntValue(key, otherwise);

    public bool GetConfigBool(string key, bool otherwise) => xMaster.GetGameBoolValue(key, otherwise);

    /// <summary>
    /// The fallback is empty and not null, because users such as RetrieveQelAd read the length of
    /// an id without a null check.
    /// </summary>
    private string Text(string key) => xMaster.GetGameStringValue(key, "");

    /// <summary>
    /// A switch that isn't set is off. The key brings its own leading underscore, since nothing is
    /// put between it and the type.
    /// </summary>
    private bool Bool(AdType type, string key) => GetConfigBool(type.Lower() + key, false);

    private int Int(AdType type, string key) => GetConfigInt(type.Lower() + key, 0);

    /// <summary>Units for trying things out have keys of their own.</summary>
    private string Tried(string key) => isDebugProduct ? key + "_t" : key;

    /// <summary>
    /// The list has three places in a fixed order, and a unit that isn't set keeps its place as an
    /// empty text. Leaving it out would shift the units behind it to the wrong type.
    /// </summary>
    private List<string> Ids(string verdict) =>
        [Text($"ad_banner_id_{verdict}"), Text($"ad_interstitial_id_{verdict}"), Text($"ad_reward_id_{verdict}")];

    /// <summary>Each unit once: an empty piece is none, and a second tier of the same unit could never differ from the first.</summary>
    private List<string> WaterFallIds(AdType type)
    {
        var ids = new List<string>();
        // The order of the setting is kept and null counts as no units: "a", "", "b", "a" becomes
        // "a", "b".
        foreach (string id in xMaster.GetGameStringArrayValue(Tried($"dynamic_ad_{type.Lower()}_id"), null) ?? [])
        {
            if (id.Length > 0 && !ids.Contains(id)) ids.Add(id);
        }

        return ids;
    }
}
