using System.Diagnostics;
using System.Globalization;

namespace QuietPieces.Game.Workbench;

/// <summary>What a developer asks first, in one text.</summary>
internal static class DebugDump
{
    private const int LastLines = 50;

    public static void Show() => DebugLogUi.Show(static () =>
    {
        foreach (string section in Sections()) DebugLogUi.Instance?.AppendLog(section);
    });

    private static IEnumerable<string> Sections()
    {
        yield return "PAGES\n" + string.Join(" > ", MgrUI.instance.GetPageStacks().Select(static page => page.Name));
        yield return "SETTINGS WITHOUT A ROW\n" + List(QelXMaster.GetReportedKeyList().Order(StringComparer.Ordinal));
        yield return "TRIAL GROUPS\n" + List(QelXMaster.GetAbAppliedCombList());
        yield return $"TABLES\nconfig {QelXMaster.GetConfigVersion()}, cms {QelXMaster.GetCmsVersion()}";
        using var process = Process.GetCurrentProcess();
        yield return string.Create(CultureInfo.InvariantCulture,
            $"MEMORY\n{process.WorkingSet64 / 1048576} MB, {GC.GetTotalMemory(false) / 1048576} MB of them managed");
        yield return "THE LAST LINES\n" + string.Join('\n', DebugTools.Lines.TakeLast(LastLines));
    }

    private static string List(IEnumerable<string> all) => string.Join(", ", all) is { Length: > 0 } text ? text : "none";
}
