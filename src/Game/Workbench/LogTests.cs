using QuietPieces.Base.Spare;

namespace QuietPieces.Game.Workbench;

/// <summary>Writes lines of every kind, also very long ones and from other threads.</summary>
public sealed class LogTests : Component
{
    private const int LongLine = 5000;
    private const float Between = 3;
    private const string Module = "Log";

    public static (string Name, Action Write)[] Kinds { get; } =
    [
        ("A line", static () => LogManager.LogInfo("A line", Module)),
        ("A fault", static () => LogManager.LogFatal("A fault", module: Module)),
        ("An exception", static () => LogManager.LogFatal("A fault with its exception", new InvalidOperationException("on purpose"), Module)),
        ("Very long", static () => LogManager.LogInfo(string.Join(' ', Enumerable.Repeat("long", LongLine / 5)), Module)),
        ("Other threads", static () =>
        {
            for (int i = 0; i <= 3; i++)
            {
                string line = i == 0 ? "Line of this thread" : $"Line of worker {i}";
                if (i == 0) LogManager.LogInfo(line, Module);
                else Background.Run(() => LogManager.LogInfo(line, Module)).Forget();
            }
        }),
    ];

    public void WriteAll() => this.StartRoutine(AllInTurn());

    private static IEnumerator<Wait?> AllInTurn()
    {
        foreach (var (_, write) in Kinds)
        {
            write();
            yield return Wait.Seconds(Between);
        }
    }
}
