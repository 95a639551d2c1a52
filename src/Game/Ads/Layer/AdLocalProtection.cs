using System.Globalization;

namespace QuietPieces.Game.Ads;

public enum AdProtectionUserLocalBannedStatus
{
    NotDefined,
    Banned,
    NotBanned,
}

/// <summary>Too many clicks in a short time are no interest. Such a player is held to be malicious for some days.</summary>
public sealed class AdLocalProtection : QelAdDefaultListener, IAdProtection
{
    private const string UserBannedStatusPersistKey = "PimAdLocalProtectionManager_UserBannedStatusPersistKey";
    private const string UserBannedTimePersistKey = "PimAdLocalProtectionManager_UserBannedTimePersistKey";
    private const int Timeout = 20;
    private const int Minute = 60_000;
    private readonly Queue<long> _clickTimeList = new();
    private readonly int zun_ad_ivt_click_time_ms;
    private readonly int zun_ad_ivt_click_number;
    private readonly int zun_ad_ivt_block_time;
    private readonly IAdProtection _adProtection;
    private readonly string _service;
    private Action<QelAdUserStatus>? statusListener;

    /// <summary>Whether a ban has run out is asked only here: adverts don't change in the middle of a run.</summary>
    public AdLocalProtection(IAdProtection next, string service)
    {
        (_adProtection, _service) = (next, service);
        var settings = QelAdManager.AdRepository;
        zun_ad_ivt_click_time_ms = settings.GetConfigInt("zun_ad_ivt_click_time", 5) * Minute;
        zun_ad_ivt_click_number = settings.GetConfigInt("zun_ad_ivt_click_number", 10);
        zun_ad_ivt_block_time = settings.GetConfigInt("zun_ad_ivt_block_time", 3);
        UserLocalBannedStatus = (AdProtectionUserLocalBannedStatus)Preferences.GetInt(UserBannedStatusPersistKey, 0);
        if (UserLocalBannedStatus == AdProtectionUserLocalBannedStatus.Banned && IsBanOver())
        {
            SetStatus(AdProtectionUserLocalBannedStatus.NotBanned);
        }

        QelAdManager.Dispatcher.AddQelAdListener(this);
        next.SetUserAdStatusChangeListener(status =>
        {
            if (UserLocalBannedStatus != AdProtectionUserLocalBannedStatus.Banned) statusListener?.Invoke(status);
        });
    }

    public AdProtectionUserLocalBannedStatus UserLocalBannedStatus { get; private set; }

    private static IBasicPreferences Preferences => QelAdManager.BasicPreferences;

    public QelAdUserStatus GetUserAdStatus() =>
        UserLocalBannedStatus == AdProtectionUserLocalBannedStatus.Banned ? QelAdUserStatus.Malicious : _adProtection.GetUserAdStatus();

    public void SetUserAdStatusChangeListener(Action<QelAdUserStatus> listener) => statusListener = listener;

    public override void OnAdClick(QelAdInfo info) => RecordAdClick(info.FormatNetwork());

    /// <summary>One network counts clicks that are none.</summary>
    public void RecordAdClick(string network)
    {
        if (network.ToLowerInvariant().Contains("applovin")) return;
        long now = QelAdUtils.GetCurrentTimestamp();
        _clickTimeList.Enqueue(now);
        if (_clickTimeList.Count < zun_ad_ivt_click_number) return;
        if (now - _clickTimeList.Peek() < zun_ad_ivt_click_time_ms)
        {
            _clickTimeList.Clear();
            SetStatus(AdProtectionUserLocalBannedStatus.Banned);
        }
        else
        {
            _clickTimeList.Dequeue();
        }
    }

    private bool IsBanOver()
    {
        long.TryParse(Preferences.GetString(UserBannedTimePersistKey, "0"), CultureInfo.InvariantCulture, out long began);
        return QelFTimeUtils.TimeInterval(began, TimeUnit.Day) >= zun_ad_ivt_block_time;
    }

    private void SetStatus(AdProtectionUserLocalBannedStatus status)
    {
        bool changed = status != UserLocalBannedStatus;
        UserLocalBannedStatus = status;
        if (status == AdProtectionUserLocalBannedStatus.Banned)
        {
            long now = QelAdUtils.GetCurrentTimestamp();
            Preferences.SetString(UserBannedTimePersistKey, now.ToString(CultureInfo.InvariantCulture));
            if (_service.Length > 0) QelAdManager.BasicAdProvider!.StartCoroutine(Tell(RiskRequests.Banned(_service, now)));
        }

        if (!changed) return;
        Preferences.SetInt(UserBannedStatusPersistKey, (int)status);
        statusListener?.Invoke(GetUserAdStatus());
    }

    /// <summary>The answer isn't waited for; only the connection must be closed.</summary>
    private static IEnumerator<Wait?> Tell(string url)
    {
        using var request = WebRequest.Get(url);
        request.TimeoutSeconds = Timeout;
        yield return request.Send();
    }
}
