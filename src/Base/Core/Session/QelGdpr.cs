namespace QuietPieces.Base.Core;

public enum GdprState
{
    Accepted,
    Declined,
    ToBeConfirmed,
    Unknown,
}

/// <summary>Whether a player in Europe has agreed to what is collected. Asked once; the region is looked at anew in every run.</summary>
public static class QelGdpr
{
    private const string GdprUserState = "GdprUserState";
    private const string GrantedState = "GrantedState";
    private const int Inside = 1;
    private const int Outside = -1;
    private static readonly string[] EU_COUNTRIES =
    [
        "AT", "BE", "BG", "CY", "CZ", "DK", "EE", "FI", "DE", "HR", "FR", "GR", "HU", "IE", "IS", "IT",
        "LI", "LV", "LT", "LU", "MT", "NL", "NO", "PL", "PT", "RO", "SK", "SI", "ES", "SE", "GB",
    ];

    private static int _isGdprUser;
    private static int _isGranted;

    static QelGdpr() => Statics.OnReset(() => (_isGdprUser, _isGranted) = (0, 0));

    public static GdprState State => _isGdprUser switch
    {
        0 => GdprState.Unknown,
        Inside => _isGranted switch { 0 => GdprState.ToBeConfirmed, 1 => GdprState.Accepted, _ => GdprState.Declined },
        _ => GdprState.Accepted,
    };

    public static bool IsGranted() => State == GdprState.Accepted;

    /// <summary>Calls back at once, or when the player has agreed.</summary>
    public static void Init(string urlPolicy, string urlService, Action<bool> onAccept)
    {
        _isGranted = Stores.Engine.GetInt(GrantedState, 0);
        _isGdprUser = _isGdprRegion(QelFAppInfo.GetCountryCodeFromSetting()) || _isGdprRegion(QelFAppInfo.GetCountryCode_v2()) ? Inside : Outside;
        Stores.Engine.Set(GdprUserState, _isGdprUser);
        if (IsGranted()) onAccept(true);
        else GameHooks.AskForConsent(urlPolicy, urlService, () =>
        {
            setGranted(1);
            onAccept(true);
        });
    }

    public static void setGranted(int granted)
    {
        _isGranted = granted;
        Stores.Engine.Set(GrantedState, granted);
    }

    private static bool _isGdprRegion(string countryCode) => EU_COUNTRIES.Contains(countryCode.ToUpperInvariant());
}
