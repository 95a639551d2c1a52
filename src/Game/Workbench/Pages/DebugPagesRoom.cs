/*
 * Offers the developer pages as entries and the sound and event pages also as buttons. Build first
 * begins the tables and loads the resident sounds, then reports each preload motion to
 * MotionManager with its callback.
 */
namespace QuietPieces.Game.Workbench;

/// <summary>Opens the two pages for developers over the workbench.</summary>
public sealed class DebugPagesRoom : Room
{
    public override string Name => "Sounds and events";

    public override IEnumerable<(string Name, Action Open)> Entries =>
    [
        ("Sounds by key", Open<DebugAudioUi>), ("Events of the bus", Open<DebugEventUi>), ("State of the game", DebugDump.Show),
        ("Report", static () => MgrUI.instance.Push<JiraReporterUI>(null, JiraReporter.TakeScreenShot())),
    ];

    public override void Build(SceneObject page)
    {
        RoomWorld.BeginTables();
        AudioManager.Instance.LoadResidentResources();
        foreach (var motion in AudioManager.Instance.GetJigsawPreloadMotion()) MotionManager.Instance.MotionOccur(motion.MotionName, null, motion.MotionCallback);
        page.Button("Sounds by key", 700, 140, Open<DebugAudioUi>).Top(300);
        page.Button("Events of the bus", 700, 140, Open<DebugEventUi>).Top(480);
    }

    /// <summary>
    /// The first page of a session has to go through InitUI, because Push is used only once MgrUI
    /// is inited.
    /// </summary>
    internal static void Open<T>() where T : BaseUI
    {
        if (MgrUI.instance.inited) MgrUI.instance.Push<T>();
        else MgrUI.instance.InitUI<T>();
    }
}
