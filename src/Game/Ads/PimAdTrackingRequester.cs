namespace QuietPieces.Game.Ads;

public enum PimAdTrackingRequesterRequestOpportunity
{
    ColdStart,
    ShowReward,
    CompletePage,
    HomePage,
}

/// <summary>
/// Asks for the permission to track, where a system wants that. No computer does, so there is no question, and the way goes on at once.
/// </summary>
public static class PimAdTrackingRequester
{
    private const int NobodyAsks = -1;
    private static int _currentLogStatus = NobodyAsks;

    static PimAdTrackingRequester() => Statics.OnReset(static () => _currentLogStatus = NobodyAsks);

    public static void RefreshCurrentLogStatus() => _currentLogStatus = NobodyAsks;

    public static int GetAttTrackingManagerAuthorizationStatus() => _currentLogStatus;

    public static string GetAttAlertStatus() => _currentLogStatus switch
    {
        0 => "not_show",
        1 or 2 => "refused",
        3 => "allowed",
        _ => "",
    };

    public static void RequestWhenNeededWithOpportunity(PimAdTrackingRequesterRequestOpportunity opportunity, Action? callback) =>
        callback?.Invoke();
}
