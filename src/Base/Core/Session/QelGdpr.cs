namespace QuietPieces.Base.Core;

public enum GdprState
{
    Accepted,
    Declined,
    ToBeConfirmed,
    Unknown,
}

/// <summary>Whether the player has agreed to what is collected. Everybody is asked once, wherever they live.</summary>
public static class QelGdpr
{
    private const string GrantedState = "GrantedState";
    private static int? _isGranted;

    static QelGdpr() => Statics.OnReset(static () => _isGranted = null);

    public static GdprState State => _isGranted switch
    {
        null => GdprState.Unknown,
        0 => GdprState.ToBeConfirmed,
        1 => GdprState.Accepted,
        _ => GdprState.Declined,
    };

    public static bool IsGranted() => State == GdprState.Accepted;

    /// <summary>Calls back at once, or when the player has agreed.</summary>
    public static void Init(string urlPolicy, string urlService, Action<bool> onAccept)
    {
        _isGranted = Stores.Engine.GetInt(GrantedState, 0);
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
}
