namespace QuietPieces.Game.Story;

/// <summary>Leads into the first scene. There is none.</summary>
public static class FirstSceneGuidePopup
{
    /// <summary>True when it came up.</summary>
    public static bool TryShow() => false;
}
