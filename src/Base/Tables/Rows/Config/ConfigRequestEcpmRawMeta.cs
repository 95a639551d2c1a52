/*
 * Holds one country's numbers for the price asked for adverts, with the same nine settings for
 * full-page adverts, rewarded adverts and banners. They stand in two blocks: first the middle,
 * bounds, lengths and interval of each kind, then its greatest request number and its up and down
 * floors. Nothing is calculated here, so a setting added for one kind usually needs its
 * counterparts added by hand.
 */
using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_request_ecpm: how the price asked for adverts moves in one country.</summary>
public sealed class ConfigRequestEcpmRawMeta : IPrimaryKey
{
    /// <summary>
    /// A row whose JSON leaves the country out keeps the empty text as its key.
    /// </summary>
    [JsonPropertyName("country"), Unique] public string Country { get; set; } = "";

    /// <summary>
    /// The JSON name comes from the attribute, but SQLite names the column after the property, so
    /// giving it another name also changes the stored table.
    /// </summary>
    [JsonPropertyName("interstitial_request_middle")] public float interstitialRequestMiddle { get; set; }

    [JsonPropertyName("interstitial_request_min")] public float interstitialRequestMin { get; set; }

    [JsonPropertyName("interstitial_request_max")] public float interstitialRequestMax { get; set; }

    [JsonPropertyName("interstitial_floor_length")] public float interstitialFloorLength { get; set; }

    [JsonPropertyName("interstitial_ceiling_length")] public float interstitialCeilingLength { get; set; }

    [JsonPropertyName("interstitial_request_down_interval")] public float interstitialRequestDownInterval { get; set; }

    [JsonPropertyName("reward_request_middle")] public float RewardRequestMiddle { get; set; }

    [JsonPropertyName("reward_request_min")] public float RewardRequestMin { get; set; }

    [JsonPropertyName("reward_request_max")] public float RewardRequestMax { get; set; }

    [JsonPropertyName("reward_floor_length")] public float RewardFloorLength { get; set; }

    [JsonPropertyName("reward_ceiling_length")] public float RewardCeilingLength { get; set; }

    [JsonPropertyName("reward_request_down_interval")] public float RewardRequestDownInterval { get; set; }

    [JsonPropertyName("banner_request_middle")] public float BannerRequestMiddle { get; set; }

    [JsonPropertyName("banner_request_min")] public float BannerRequestMin { get; set; }

    [JsonPropertyName("banner_request_max")] public float BannerRequestMax { get; set; }

    [JsonPropertyName("banner_floor_length")] public float BannerFloorLength { get; set; }

    [JsonPropertyName("banner_ceiling_length")] public float BannerCeilingLength { get; set; }

    [JsonPropertyName("banner_request_down_interval")] public float BannerRequestDownInterval { get; set; }

    /// <summary>
    /// A whole number, unlike the floats around it: System.Text.Json refuses 3.5 here but takes it
    /// for the floors.
    /// </summary>
    [JsonPropertyName("interstitial_request_number_max")] public int InterstitialRequestNumberMax { get; set; }

    [JsonPropertyName("interstitial_request_up_floor")] public float InterstitialRequestUpFloor { get; set; }

    [JsonPropertyName("interstitial_request_down_floor")] public float InterstitialRequestDownFloor { get; set; }

    /// <summary>
    /// Banners come before rewards in this block, the other way round than above, so match settings
    /// by name and not by place.
    /// </summary>
    [JsonPropertyName("banner_request_number_max")] public int BannerRequestNumberMax { get; set; }

    [JsonPropertyName("banner_request_up_floor")] public float BannerRequestUpFloor { get; set; }

    [JsonPropertyName("banner_request_down_floor")] public float BannerRequestDownFloor { get; set; }

    [JsonPropertyName("reward_request_number_max")] public int RewardRequestNumberMax { get; set; }

    [JsonPropertyName("reward_request_up_floor")] public float RewardRequestUpFloor { get; set; }

    [JsonPropertyName("reward_request_down_floor")] public float RewardRequestDownFloor { get; set; }

    public object GetKey() => Country;
}
