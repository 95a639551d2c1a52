using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_device_blacklist: devices that show no adverts of some kinds. Only "T" forbids.</summary>
public sealed class ConfigDeviceBlacklistRawMeta : IPrimaryKey
{
    [JsonPropertyName("ID"), PrimaryKey] public int ID { get; set; }

    [JsonPropertyName("DeviceBrand")] public string DeviceBrand { get; set; } = "";

    /// <summary>The beginning of the model's name.</summary>
    [JsonPropertyName("DeviceModel")] public string DeviceModel { get; set; } = "";

    [JsonPropertyName("AdBanner")] public string AdBanner { get; set; } = "";

    [JsonPropertyName("AdInterstitial")] public string AdInterstitial { get; set; } = "";

    [JsonPropertyName("AdReward")] public string AdReward { get; set; } = "";

    public object GetKey() => ID;
}
