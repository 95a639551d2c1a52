namespace QuietPieces.Game.Ads;

/// <summary>Has a verdict on the player.</summary>
public interface IAdProtection
{
    QelAdUserStatus GetUserAdStatus();

    void SetUserAdStatusChangeListener(Action<QelAdUserStatus> listener);
}

/// <summary>Keeps units clean of clicks that weren't meant. Two may judge: the maker's service, and the clicks of this run.</summary>
public sealed class AdProtection : IAdProtection
{
    private readonly IAdProtection proxyAdProtection = new DefaultAdProtection();

    public AdProtection(string riskUrl)
    {
        var settings = QelAdManager.AdRepository;
        if (settings.GetConfigBool("server_risk_control_switch", true)) proxyAdProtection = new AdServerProtection(riskUrl);
        if (settings.GetConfigBool("zun_ad_ivt_switch", true)) proxyAdProtection = new AdLocalProtection(proxyAdProtection, riskUrl);
    }

    public QelAdUserStatus GetUserAdStatus() => proxyAdProtection.GetUserAdStatus();

    public void SetUserAdStatusChangeListener(Action<QelAdUserStatus> listener) =>
        proxyAdProtection.SetUserAdStatusChangeListener(listener);

    /// <summary>There is no judge.</summary>
    private sealed class DefaultAdProtection : IAdProtection
    {
        public QelAdUserStatus GetUserAdStatus() => QelAdUserStatus.Normal;

        public void SetUserAdStatusChangeListener(Action<QelAdUserStatus> listener) { }
    }
}

/// <summary>The two requests to the service.</summary>
internal static class RiskRequests
{
    public static string State(string service) => service + "/rc/state?" + Who();

    public static string Banned(string service, long when) =>
        string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{service}/rc/banned?{Who()}&ts={when}");

    private static string Who()
    {
        var host = QelAdManager.BasicAdProvider!;
        return $"bundle={Uri.EscapeDataString(host.GetBundleId())}&uuid={Uri.EscapeDataString(host.GetAFID())}";
    }
}
