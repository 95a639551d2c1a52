using QuietPieces.Base.Core;
using QuietPieces.Base.Ui;
using QuietPieces.Engine;
using QuietPieces.Game.Boot;
using QuietPieces.Game.Home;
using QuietPieces.Game.Shell;

namespace QuietPieces.Desktop;

// Which kinds of pages were shown, and which never.
internal sealed partial class Tour
{
    private readonly HashSet<Type> _seen = [];

    /// <summary>Pages and dialogs tell of themselves. Tabs and the story's pop-ups are looked for wherever the tour stops.</summary>
    private void WatchPages()
    {
        QelNavigationSingle.singleton().AddCreatedEventCallback(page => _seen.Add(page.GetType()));
        LookAround();
    }

    private void LookAround()
    {
        foreach (var root in Scene.Roots) root.Broadcast<Component>(one =>
        {
            if (IsPage(one.GetType()) && one.Owner.ActiveInScene) _seen.Add(one.GetType());
        });
    }

    /// <summary>Not the little pages that a room of the workbench makes for itself.</summary>
    private void TellWhatWasNeverShown()
    {
        string[] missing =
        [
            .. new[] { typeof(MgrUI).Assembly, typeof(Story.SceneView).Assembly, typeof(AppEntrance).Assembly }.SelectMany(static a => a.GetTypes())
                .Where(type => !type.IsAbstract && !type.IsNested && IsPage(type) && !_seen.Any(type.IsAssignableFrom)).Select(static type => type.Name).Order(StringComparer.Ordinal),
        ];
        Console.WriteLine($"{_seen.Count} kinds of pages were shown, {missing.Length} never{(missing.Length > 0 ? ": " : "")}{string.Join(", ", missing)}");
    }

    private static bool IsPage(Type type) => type.IsSubclassOf(typeof(BaseUI)) || type.IsSubclassOf(typeof(PopupBase)) || type.IsSubclassOf(typeof(TabPageBase));
}
