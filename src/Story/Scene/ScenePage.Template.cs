namespace QuietPieces.Story;

public sealed partial class ScenePage
{
    private const float Width = 1712, Height = 2048, FromEdge = 28;

    [Asset(MainStorySceneActions.MainStoryPrefabPath)]
    private static SceneObject Template()
    {
        var root = new SceneObject("UIStoryRoot").Stretch().With<Image>(static i => (i.Color, i.Bleeds) = (Tokens.Paper, true));
        var background = root.Child("Background").Size(Width, Height).With<RawImage>();
        var back = root.Child("BackButton").At(Anchor.TopLeft, Tokens.PageMargin, -FromEdge).RoundButton("ResArt/Image/Icons/caretLeft");
        return root.With<ScenePage>(page => (page._background, page._backButton) = (background.Get<RawImage>(), back));
    }
}
