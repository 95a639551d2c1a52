namespace QuietPieces.Story;

/// <summary>Where overlays and films hang: over the home, or over a story that stands by itself.</summary>
internal static class StoryLayers
{
    private const float Portrait = 9 / 16f;

    public static SceneObject OfHome => MgrUI.instance.UIToast;

    /// <summary>Null while the story doesn't stand by itself.</summary>
    public static SceneObject? OfStory => Engine.Scene.Find($"{MainStorySceneActions.MainStorySceneName}/Popups");

    public static SceneObject Above(SceneObject? parent) => parent != null ? parent! : MgrUI.instance.UIPopup;

    /// <summary>Upright, and large enough to leave no edge.</summary>
    public static void Cover(RectTransform rect)
    {
        float width = _Global.CanvasWidth, height = _Global.CanvasHeight;
        rect.SizeDelta = height * Portrait < width ? new(width, width / Portrait) : new(height * Portrait, height);
    }
}
