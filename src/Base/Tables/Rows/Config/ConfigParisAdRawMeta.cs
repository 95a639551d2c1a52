/*
 * Holds the switch, the waiting times and the style number of one place for adverts, with its type
 * as the key. The switch and the numbers are read through converters named on each property, so
 * those decide which JSON forms are accepted.
 */
using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_paris_ad: one place for adverts.</summary>
public sealed class ConfigParisAdRawMeta : IPrimaryKey
{
    [JsonPropertyName("ad_type"), Unique] public string AdType { get; set; } = "";

    /// <summary>
    /// On its own, System.Text.Json takes only true and false for a bool and throws on text or a
    /// number, so dropping the converter narrows what can be read.
    /// </summary>
    [JsonPropertyName("switch"), JsonConverter(typeof(BooleanJsonConverter))] public bool Switch { get; set; }

    /// <summary>Seconds since the last full-page advert.</summary>
    [JsonPropertyName("interstitial_interval"), JsonConverter(typeof(IntJsonConverter))] public int InterstitialInterval { get; set; }

    /// <summary>Seconds since the last advert with a reward.</summary>
    [JsonPropertyName("reward_interval"), JsonConverter(typeof(IntJsonConverter))] public int RewardInterval { get; set; }

    [JsonPropertyName("countdown"), JsonConverter(typeof(IntJsonConverter))] public int Countdown { get; set; }

    [JsonPropertyName("style"), JsonConverter(typeof(IntJsonConverter))] public int Style { get; set; }

    public object GetKey() => AdType;
}
