/*
 * Turns what a provider reports into the layer's own values, which listeners, logs and reports
 * then share. QelAdListenerDispatcher calls the two ConvertFrom methods as an event arrives and
 * hands the results to its listeners. The setters are init-only, so one object can go to many
 * listeners without one of them changing it for the next.
 */
using System.Globalization;

namespace QuietPieces.Game.Ads;

/// <summary>An advert that was served.</summary>
public sealed class QelAdInfo
{
    public string AdUnitId { get; init; } = "";

    public string AdFormat { get; init; } = "";

    public AdType AdType { get; init; }

    public string NetworkName { get; init; } = "";

    /// <summary>The network's own id of the place.</summary>
    public string NetworkPlacement { get; init; } = "";

    /// <summary>Where in the game it was shown.</summary>
    public string Placement { get; init; } = "";

    public string CreativeIdentifier { get; init; } = "";

    /// <summary>In dollars. 0 or less: unknown.</summary>
    public double Revenue { get; init; }

    public string RevenuePrecision { get; init; } = "";

    public string DspName { get; init; } = "";

    /// <summary>UTC milliseconds at which the layer heard of it.</summary>
    public long EventTime { get; init; }

    /// <summary>
    /// The time is taken during conversion. The dispatcher converts before it queues, so a busy
    /// main thread doesn't make EventTime later.
    /// </summary>
    public static QelAdInfo ConvertFrom(MediationAd ad, AdType type) => new()
    {
        AdUnitId = ad.Unit, AdFormat = ad.Format, AdType = type, NetworkName = ad.Network, NetworkPlacement = ad.NetworkPlacement,
        Placement = ad.Placement,
        CreativeIdentifier = ad.Creative, Revenue = ad.Revenue, RevenuePrecision = ad.RevenuePrecision, DspName = ad.Dsp,
        EventTime = QelAdUtils.GetUtcNowTimeStamp(),
    };

    public override string ToString()
    {
        // The interpolated string below would format a double in the player's culture, where 0.5
        // may become "0,5"; this keeps the point.
        string revenue = Revenue.ToString(CultureInfo.InvariantCulture);
        return $"[QelAdInfo AdUnitId: {AdUnitId}, adFormat: {AdFormat}, adType: {AdType}, networkName: {NetworkName}"
            + $", networkPlacement: {NetworkPlacement}, creativeIdentifier: {CreativeIdentifier}, placement: {Placement}"
            + $", revenue: {revenue}, revenuePrecision: {RevenuePrecision}, dspName: {DspName}]";
    }
}

/// <summary>A load or a showing that failed.</summary>
public sealed class QelAdError
{
    /// <summary>With it a network says more.</summary>
    private const int DisplayFailed = -4205;

    public string adUnitId { get; init; } = "";

    public int Code { get; init; }

    public AdType AdType { get; init; }

    public string Message { get; init; } = "";

    public int MediatedNetworkErrorCode { get; init; }

    public string MediatedNetworkErrorMessage { get; init; } = "";

    public string AdLoadFailureInfo { get; init; } = "";

    public long EventTime { get; init; }

    /// <summary>
    /// The unit is a parameter because MediationError carries none. As with an info, the time is
    /// that of the conversion.
    /// </summary>
    public static QelAdError ConvertFrom(MediationError error, string unit, AdType type) => new()
    {
        adUnitId = unit, Code = error.Code, AdType = type, Message = error.Message, MediatedNetworkErrorCode = error.NetworkCode,
        MediatedNetworkErrorMessage = error.NetworkMessage, AdLoadFailureInfo = error.FailureInfo,
        EventTime = QelAdUtils.GetUtcNowTimeStamp(),
    };

    public override string ToString()
    {
        // With code -4205 the network's code and message are put between the message and the
        // failure info; with another code they are left out of the text, though the properties
        // still hold them.
        string network = Code == DisplayFailed
            ? $", mediatedNetworkCode: {MediatedNetworkErrorCode}, mediatedNetworkMessage: {MediatedNetworkErrorMessage}" : "";
        return $"[ErrorInfo code: {Code}, message: {Message}{network}, adLoadFailureInfo: {AdLoadFailureInfo}]";
    }
}

/// <summary>What a provider calls the reward. How much a player gets is the game's affair.</summary>
public readonly record struct QelReward(string Label, int Amount)
{
    /// <summary>
    /// A default QelReward has a null Label, so null is tested as well as empty. ("coin", 5) is
    /// valid; ("coin", 0) and ("", 5) are not.
    /// </summary>
    public bool IsValid() => !string.IsNullOrEmpty(Label) && Amount > 0;

    public override string ToString() => $"Reward: {Amount} {Label}";
}
