namespace QuietPieces.Game.Ads;

public enum PimAdTrackingRequesterRequestOpportunity
{
    ColdStart,
    ShowReward,
    CompletePage,
    HomePage,
}

/// <summary>Asks for the permission to track. Nothing here tracks, so nobody is asked and the way goes on at once.</summary>
public static class PimAdTrackingRequester
{
    public static void RefreshCurrentLogStatus() { }

    public static void RequestWhenNeededWithOpportunity(PimAdTrackingRequesterRequestOpportunity opportunity, Action? callback) => callback?.Invoke();
}
