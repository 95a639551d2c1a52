namespace QuietPieces.Game.Ads;

public enum AdType
{
    Banner,
    Interstitial,
    Reward,
}

internal static class AdTypes
{
    public static readonly AdType[] All = [AdType.Banner, AdType.Interstitial, AdType.Reward];

    /// <summary>As in settings and reports.</summary>
    public static string Lower(this AdType type) => type switch
    {
        AdType.Banner => "banner",
        AdType.Interstitial => "interstitial",
        _ => "reward",
    };

    /// <summary>One text for each type, made once for those who are asked often.</summary>
    public static string[] Keys(Func<AdType, string> make) => [make(AdType.Banner), make(AdType.Interstitial), make(AdType.Reward)];
}
