namespace QuietPieces.Story;

/// <summary>Events that the game may hear.</summary>
public static class MainStoryEventConst
{
    /// <summary>Everything in the scene is repaired.</summary>
    public const string OnMainStoryLastItemFixed = "OnMainStoryLastItemFixed";

    /// <summary>The scene begins to close.</summary>
    public const string InMainStoryRemoveBackPress = "MainStoryRemoveBackPress";

    /// <summary>The scene stands.</summary>
    public const string InSceneInitComplete = "SceneInitComplete";

    public const string ESceneFinished = "RescueGameManager_FinishScene";

    /// <summary>With a <see cref="BackToHomeSceneType"/>.</summary>
    public const string ESceneClosed = "RescueGameManager_SceneClosed";
}
