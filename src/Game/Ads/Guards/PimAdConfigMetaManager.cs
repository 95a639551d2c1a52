namespace QuietPieces.Game.Ads;

/// <summary>Reads config_paris_ad: a row for each type, and one for each opportunity of an interstitial.</summary>
public sealed class PimAdConfigMetaManager : Singleton<PimAdConfigMetaManager>
{
    public bool GetAdConfigBooleanValue(string rawKey, string column, bool otherwise) =>
        column == "switch" && Row(rawKey) is { } row ? row.Switch : otherwise;

    public int GetAdConfigIntValue(string rawKey, string column, int otherwise) => Row(rawKey) is not { } row ? otherwise : column switch
    {
        "interstitial_interval" => row.InterstitialInterval,
        "reward_interval" => row.RewardInterval,
        "countdown" => row.Countdown,
        "style" => row.Style,
        _ => otherwise,
    };

    private static ConfigParisAdRawMeta? Row(string key) => QelXMaster.GetRawMeta<ConfigParisAdRawMeta>(key);
}
