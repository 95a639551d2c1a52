namespace QuietPieces.Game.Props;

/// <summary>Offers the picture of the advert that brought a player here. There is none, so the way goes on at once.</summary>
public static class DeepLinkManager
{
    /// <summary>True when it was offered.</summary>
    public static bool ShowDeepLinkIfNeeded(PopupOccasion popupOccasion, Action? endCallBack = null)
    {
        endCallBack?.Invoke();
        return false;
    }
}
