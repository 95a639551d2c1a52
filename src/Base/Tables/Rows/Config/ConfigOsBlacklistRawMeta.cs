using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>config_os_blacklist: versions of the system that show no adverts of some kinds. Only "T" forbids.</summary>
public sealed class ConfigOsBlacklistRawMeta : IPrimaryKey
{
    [JsonPropertyName("ID"), PrimaryKey] public int ID { get; set; }

    [JsonPropertyName("OS")] public string OS { get; set; } = "";

    [JsonPropertyName("AdBanner")] public string AdBanner { get; set; } = "";

    [JsonPropertyName("AdInterstitial")] public string AdInterstitial { get; set; } = "";

    [JsonPropertyName("AdReward")] public string AdReward { get; set; } = "";

    public object GetKey() => ID;
}
