/*
 * Offers the three table pages as entries, and opens the editor at once when its own page is
 * built. The button behind it opens the editor again after it was closed. BeginTables has to run
 * before that, since the editor reads the tables as it opens.
 */
namespace QuietPieces.Game.Workbench;

/// <summary>The editor of the tables, as it lies over the running game.</summary>
public sealed class TablesRoom : Room
{
    public override RoomGroup Group => RoomGroup.Servers;

    public override IEnumerable<(string Name, Action Open)> Entries =>
    [
        ("Tables", DebugPagesRoom.Open<DebugMockUI>), ("Tables: add rows", DebugPagesRoom.Open<ConfigAddField>),
        ("Tables: all changes", DebugPagesRoom.Open<ConfigDetail>),
    ];

    public override void Build(SceneObject page)
    {
        RoomWorld.BeginTables();

        page.Button("Tables", 700, 140, DebugPagesRoom.Open<DebugMockUI>).Top(300);
        DebugPagesRoom.Open<DebugMockUI>();
    }
}
