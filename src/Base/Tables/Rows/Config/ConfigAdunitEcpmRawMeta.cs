/*
 * Holds one country's price bounds for full-page and rewarded adverts: for each kind one bound as
 * text, and a low and a middle one as whole numbers. The values stay as they were read; nothing
 * here parses or compares them. Country is the key, and Unique keeps it to one row.
 */
using System.Globalization;
using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_adunit_ecpm: the bounds that part adverts of one country into price tiers.</summary>
public sealed class ConfigAdunitEcpmRawMeta : IPrimaryKey
{
    [JsonPropertyName("country"), Unique] public string Country { get; set; } = "";

    [JsonPropertyName("bound_ecpm_interstitial")] public string EcpmInterstitial { get; set; } = "";

    [JsonPropertyName("bound_ecpm_reward")] public string EcpmReward { get; set; } = "";

    [JsonPropertyName("bound_ecpm_low_interstitial")] public int EcpmLowInterstitial { get; set; }

    [JsonPropertyName("bound_ecpm_mid_interstitial")] public int EcpmMidInterstitial { get; set; }

    [JsonPropertyName("bound_ecpm_low_reward")] public int EcpmLowReward { get; set; }

    [JsonPropertyName("bound_ecpm_mid_reward")] public int EcpmMidReward { get; set; }

    /// <summary>
    /// The invariant culture writes the numbers alike under all regional settings, so lines from
    /// different computers can be compared.
    /// </summary>
    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"Country: {Country}, EcpmInterstitial: {EcpmInterstitial}, EcpmReward: {EcpmReward}, EcpmLowInterstitial: {EcpmLowInterstitial}, EcpmMidInterstitial: {EcpmMidInterstitial}, EcpmLowReward: {EcpmLowReward}, EcpmMidReward: {EcpmMidReward}");

    public object GetKey() => Country;
}
