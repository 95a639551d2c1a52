namespace QuietPieces.Game.Workbench;

/// <summary>Writes lines of every kind, also very long ones and from other threads, and shows what arrives in the engine's log.</summary>
public sealed class LogRoom : Room
{
    private const int LongLine = 5000;
    private const float Between = 3;

    private static readonly (string Name, Action Write)[] Kinds =
    [
        ("A line", static () => QelLog.LogTrace("A line")),
        ("A fault", static () => QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Lib, "A fault", new() { ["room"] = "Log" }, FatalLevel.Unnoticeable)),
        ("An exception", static () => QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Lib, "A fault with its exception", new InvalidOperationException("on purpose"), null, FatalLevel.Unnoticeable)),
        ("Very long", static () => QelLog.LogTrace(string.Join(' ', Enumerable.Repeat("long", LongLine / 5)))),
        ("Other threads", static () =>
        {
            for (int i = 1; i <= 3; i++)
            {
                string line = $"Line of worker {i}";
                Background.Run(() => QelLog.LogTrace(line)).Forget();
            }
        }),
    ];

    public override void Build(SceneObject page)
    {
        var board = page.Box("Lines", 1416, 1200, Tokens.Card, 56).Top(60).With<RectMask>().With<Lines>();
        for (int i = 0; i < Kinds.Length; i++) page.Button(Kinds[i].Name, 440, 120, Kinds[i].Write).At(Anchor.Top, i % 3 * 488 - 488, -1320 - i / 3 * 150);
        page.Button("All in turn", 440, 120, () => board.Get<Lines>()!.StartRoutine(AllInTurn()), Tokens.Gold).At(Anchor.Top, 488, -1470);
    }

    private static IEnumerator<Wait?> AllInTurn()
    {
        foreach (var (_, write) in Kinds)
        {
            write();
            yield return Wait.Seconds(Between);
        }
    }

    private sealed class Lines : Component
    {
        private const int Most = 16, Shown = 66;
        private readonly Queue<string> _lines = [];
        private Label _text = null!;

        protected override void OnAwake()
        {
            _text = Owner.Words("", 34, align: Anchor.TopLeft).Stretch(Edges.All(52)).Get<Label>()!;
            Log.Received += Take;
        }

        protected override void OnDestroy() => Log.Received -= Take;

        /// <summary>Any thread.</summary>
        private void Take(LogEntry entry) => MainThread.Post(() =>
        {
            if (!this.Alive()) return;
            string line = $"{entry.Kind}: {entry.Text.ReplaceLineEndings(" ")}";
            _lines.Enqueue(line.Length > Shown ? $"{line[..Shown]}… ({line.Length})" : line);
            if (_lines.Count > Most) _lines.Dequeue();
            _text.Text = string.Join('\n', _lines);
        });
    }
}
