/*
 * Keeps the service's last verdict in the preferences and turns it into the status the layer asks
 * for. The constructor reads the stored number first, so GetUserAdStatus has an answer while the
 * request is still under way. A usable reply is stored, read back through UpdateServerBannedStatus
 * and told to the listener; another reply leaves the stored verdict as it was.
 */
using System.Globalization;
using System.Text.Json;

namespace QuietPieces.Game.Ads;

/// <summary>
/// The numbers are both what the service sends and what the preferences hold, so a new order would
/// change the meaning of stored verdicts.
/// </summary>
public enum AdProtectionUserServerBannedStatus
{
    Other = -1,
    Normal,
    Malicious,
    Garbage,
}

/// <summary>Asks the maker's service once in a run. Its last answer counts until there is a new one.</summary>
public sealed class AdServerProtection : IAdProtection
{
    private const string UserServerBannedStatusPersistKey = "PimAdServerProtectionManager_UserBannedStatusPersistKey";
    private const int Timeout = 30;
    private const int Success = 200;
    private Action<QelAdUserStatus>? statusListener;

    /// <summary>Without an address no service is asked.</summary>
    public AdServerProtection(string service)
    {
        UpdateServerBannedStatus();
        if (service.Length > 0) QelAdManager.BasicAdProvider!.StartCoroutine(Ask(RiskRequests.State(service)));
    }

    public AdProtectionUserServerBannedStatus UserServerBannedStatus { get; private set; }

    /// <summary>
    /// 1 becomes Malicious, while 3 or -5 becomes Other, which GetUserAdStatus reports as Normal.
    /// </summary>
    public static AdProtectionUserServerBannedStatus BannedStatusFromIntToEnum(int state) =>
        state is >= 0 and <= 2 ? (AdProtectionUserServerBannedStatus)state : AdProtectionUserServerBannedStatus.Other;

    public QelAdUserStatus GetUserAdStatus() => UserServerBannedStatus switch
    {
        AdProtectionUserServerBannedStatus.Malicious => QelAdUserStatus.Malicious,
        AdProtectionUserServerBannedStatus.Garbage => QelAdUserStatus.Garbage,
        _ => QelAdUserStatus.Normal,
    };

    /// <summary>
    /// There is one place: a second listener replaces the first. The present status isn't told
    /// here, so read it with GetUserAdStatus.
    /// </summary>
    public void SetUserAdStatusChangeListener(Action<QelAdUserStatus> listener) => statusListener = listener;

    /// <summary>
    /// With nothing stored the number is 0, which is Normal.
    /// </summary>
    public void UpdateServerBannedStatus() =>
        UserServerBannedStatus = BannedStatusFromIntToEnum(QelAdManager.BasicPreferences.GetInt(UserServerBannedStatusPersistKey, 0));

    /// <summary>"state", as a number or as text. Null for everything else that may come.</summary>
    internal static int? StateOf(string answer)
    {
        try
        {
            using var json = JsonDocument.Parse(answer);
            // The kind is checked first because TryGetProperty throws InvalidOperationException on
            // an array or a number, which the catch below doesn't take.
            if (json.RootElement.ValueKind != JsonValueKind.Object || !json.RootElement.TryGetProperty("state", out var state)) return null;
            // ToString gives the same text for 1 and "1", so both give 1; 1.5, true and null end
            // as null.
            return int.TryParse(state.ToString(), NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private IEnumerator<Wait?> Ask(string url)
    {
        using var request = WebRequest.Get(url);
        request.TimeoutSeconds = Timeout;
        yield return request.Send();
        if (request.Status != Success || StateOf(request.Text) is not { } state) yield break;
        // The number is stored as it came, even outside 0 to 2, and mapped when it is read. The
        // listener is then called even if the status is the same as before.
        QelAdManager.BasicPreferences.SetInt(UserServerBannedStatusPersistKey, state);
        UpdateServerBannedStatus();
        statusListener?.Invoke(GetUserAdStatus());
    }
}
