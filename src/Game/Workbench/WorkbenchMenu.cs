namespace QuietPieces.Game.Workbench;

/// <summary>The list of rooms, and the way from one to the next.</summary>
public static class WorkbenchMenu
{
    private const float BarHeight = 120;

    private static IReadOnlyList<Room> Rooms { get; } = [];

    public static void Open(string? room)
    {
        new SceneObject("Events").Add<EventSystem>();
        var root = new SceneObject("Workbench").Stretch().With<Canvas>().With<Raycaster>()
            .With<Image>(i => (i.Color, i.Bleeds) = (Color.Parse("#F5F0E6"), true));
        _ = (root, room, BarHeight, Rooms);
    }
}
