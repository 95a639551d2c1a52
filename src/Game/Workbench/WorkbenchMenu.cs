namespace QuietPieces.Game.Workbench;

/// <summary>The list of rooms, and the way from one to the next.</summary>
public static class WorkbenchMenu
{
    static WorkbenchMenu() => Statics.OnReset(static () => Next = null);

    /// <summary>Where the host begins anew after this run: what one room has started of the game would stand in the way of the next.</summary>
    public static string? Next { get; private set; }

    /// <summary>Every room of the game; a new one needs no entry anywhere.</summary>
    internal static List<Room> Rooms =>
        [.. typeof(Room).Assembly.GetTypes().Where(t => t.IsSubclassOf(typeof(Room)) && !t.IsAbstract).Select(t => (Room)Activator.CreateInstance(t)!).OrderBy(r => r.Name, StringComparer.Ordinal)];

    public static void Open(string? room)
    {
        BaseAnswers.Give();
        if (EventSystem.Current == null) new SceneObject("Events").Add<EventSystem>();
        var root = new SceneObject("Workbench").Stretch().With<Canvas>().With<Raycaster>().With<Image>(i => (i.Color, i.Bleeds) = (Tokens.Paper, true));
        var rooms = Rooms;
        if (rooms.Find(r => r.Name.Equals(room, StringComparison.OrdinalIgnoreCase)) is { } chosen) Enter(root, chosen);
        else ShowList(root, rooms, Enter);
    }

    /// <summary>Without a name it is the list.</summary>
    internal static void BeginAnew(string room = "")
    {
        Next = room;
        Platform.Shell.Quit();
    }

    /// <summary>Without a game around it each room is a line, also those that open pages of the game.</summary>
    private static void ShowList(SceneObject root, List<Room> rooms, Action<SceneObject, Room> enter)
    {
        SceneObject? list = null;
        list = RoomList.Build(root, "Workbench", rooms.OrderBy(static r => r.Group).Select(room => new RoomLine(room.Group, room.Name, () =>
        {
            list!.Destroy();
            enter(root, room);
        }))).Owner;
    }

    private static void Enter(SceneObject root, Room room)
    {
        var page = root.RoomArea();
        var bar = root.Child("Bar").Stretch();
        bar.Transform.AnchorMin = new Vector2(0, 1);
        bar.Transform.SizeDelta = new Vector2(0, RoomParts.BarHeight);
        bar.Transform.Pivot = new Vector2(0.5f, 1);
        bar.Transform.AnchoredPosition = Vector2.Zero;
        bar.Words(room.Name, 52);
        bar.Button("Rooms", 200, 80, () =>
        {
            page.Destroy();
            bar.Destroy();
            ShowList(root, Rooms, static (_, next) => BeginAnew(next.Name));
        }, Tokens.Soft).Left(40);
        room.Build(page);
    }
}
