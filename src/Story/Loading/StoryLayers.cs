namespace QuietPieces.Story;

/// <summary>Where overlays and films hang: over the home, or over a story that stands by itself.</summary>
internal static class StoryLayers
{
    private const float Portrait = 9 / 16f;

    public static SceneObject OfHome => MgrUI.instance.UIToast;

    /// <summary>Null while the story doesn't stand by itself.</summary>
    public static SceneObject? OfStory => Engine.Scene.Find($"{MainStorySceneActions.MainStorySceneName}/Popups");

    /// <summary>A copy that lies above all pages, whichever it hangs on.</summary>
    public static SceneObject Open(string template, SceneObject? parent, int order)
    {
        var below = parent != null ? parent! : MgrUI.instance.UIPopup;
        var copy = StoryUtils.Instantiate(StaticResourceLoader.Load<SceneObject>(template), below)!;
        // The maker of the copy has put it into the band of its parent.
        copy.With<Canvas>(c => (c.OverrideSorting, c.Layer, c.Order) = (true, "Top", order));
        copy.Active = true;
        Cover(copy.Transform);
        return copy;
    }

    /// <summary>Upright, and large enough to leave no edge.</summary>
    private static void Cover(RectTransform rect)
    {
        float width = _Global.CanvasWidth, height = _Global.CanvasHeight;
        rect.SizeDelta = height * Portrait < width ? new(width, width / Portrait) : new(height * Portrait, height);
    }
}
