namespace QuietPieces.Game.Tests;

/// <summary>An empty page that can be touched.</summary>
internal static class UiStage
{
    public static SceneObject Root()
    {
        if (EventSystem.Current == null) new SceneObject("Events").Add<EventSystem>();
        return new SceneObject("Root").Stretch().With<Canvas>().With<Raycaster>();
    }
}
