using QuietPieces.Base.Spare;

namespace QuietPieces.Game.Workbench;

/// <summary>Writes lines of every kind, and shows what arrives in the engine's log.</summary>
public sealed class LogRoom : Room
{
    public override void Build(SceneObject page)
    {
        var board = page.Box("Lines", 1416, 1200, Tokens.Card, 56).Top(60).With<RectMask>().With<Lines>().With<LogTests>();
        var kinds = LogTests.Kinds;
        for (int i = 0; i < kinds.Length; i++) page.Button(kinds[i].Name, 440, 120, kinds[i].Write).At(Anchor.Top, i % 3 * 488 - 488, -1320 - i / 3 * 150);
        page.Button("All in turn", 440, 120, board.Get<LogTests>()!.WriteAll, Tokens.Gold).At(Anchor.Top, 488, -1470);
    }

    private sealed class Lines : Component, LogManager.ILogger
    {
        private const int Most = 16, Shown = 66;
        private readonly Queue<string> _lines = [];
        private Label _text = null!;

        protected override void OnAwake()
        {
            _text = Owner.Words("", 34, align: Anchor.TopLeft).Stretch(Edges.All(52)).Get<Label>()!;
            Log.Received += Take;
            LogManager.Instance.Add(this);
        }

        public void LogInfo(string msg) => Log.Info(msg);

        public void LogFatal(string msg, Exception? e) => QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Lib, msg, e, null, FatalLevel.Unnoticeable);

        protected override void OnDestroy()
        {
            Log.Received -= Take;
            LogManager.Instance.Remove(this);
        }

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
