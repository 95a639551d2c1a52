namespace QuietPieces.Game.Gallery;

/// <summary>Invites to the first story. Off.</summary>
public static class PopupStoryGuide
{
    public static void TryShowPopupStoryGuide() { }
}
