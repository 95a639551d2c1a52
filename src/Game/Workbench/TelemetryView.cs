/*
 * Shows the state of the record kits, their last uploads and the counts of the watchers, with
 * buttons that set something off to watch. Fill has to run once: it builds three cards, keeps
 * their column labels in arrays and places the buttons. From then on OnFrame reads the sources
 * anew at short intervals and passes rows to Show, which writes them into the labels column by
 * column. Nothing is stored here but the labels and the time of the next refresh.
 */
using System.Globalization;

namespace QuietPieces.Game.Workbench;

/// <summary>Each kit with its address and what waits there, the last uploads, and what the watchers have counted.</summary>
public sealed class TelemetryView : Component
{
    /// <summary>
    /// In seconds, so about five refreshes a second.
    /// </summary>
    private const float Every = 0.2f;
    /// <summary>
    /// 1416 is the page's 1536 less 60 on both sides.
    /// </summary>
    private const float Width = 1416, Margin = 44, Heading = 84;
    private Label[] _kits = [], _uploads = [], _watchers = [];
    private double _next;

    /// <summary>Needs a page of 1536 × 1928 units, with a test of downloads on it.</summary>
    public void Fill()
    {
        _kits = Card("Collectors", 40, 420, 280, 840);
        _uploads = Card("Last uploads", 490, 560, 280, 840);
        _watchers = Card("Watchers", 1080, 250, 560);
        var downloads = Owner.Get<DebugDownloadTest>()!;
        (string Name, Action Clicked)[] buttons =
        [
            ("Send an event", Send), ("Fail", OnPurpose.Fail), ("Stall", static () => OnPurpose.Stall(0.4f)),
            ("Stall for 7 s", static () => OnPurpose.Stall(7)), ("Load files", downloads.DebugTriggerTestAllDownloadType),
            ("Go on with files", downloads.DebugTriggerDownloaderTest2), ("Load pictures", downloads.DebugTriggerTestIconManager),
        ];
        for (int i = 0; i < buttons.Length; i++)
        {
            // Four buttons to a row. Number 5 stands in column 1 of row 1: 60 + 360 = 420 from the
            // left, 1370 + 136 = 1506 from the top. The first row is teal.
            Owner.Button(buttons[i].Name, 336, 110, buttons[i].Clicked, i < 4 ? Tokens.Teal : Tokens.Soft).At(Anchor.TopLeft, 60 + i % 4 * 360, -1370 - i / 4 * 136);
        }
    }

    protected override void OnFrame()
    {
        // The arrays are empty until Fill has run, and there is nothing to write to.
        if (Clock.Real < _next || _kits.Length == 0) return;
        _next = Clock.Real + Every;
        var worker = DPLoopThread.Instance;
        // A dictionary promises no order; sorting by Id keeps each kit on its line from one
        // refresh to the next.
        var kits = worker.KitDict.Values.OfType<DPRecordKitBase>().OrderBy(static kit => kit.Id, StringComparer.Ordinal).ToList();
        if (kits.Count == 0) Show(_kits, [["Nobody collects", "", ""]]);
        else Show(_kits, [.. kits.Select(static kit => new[] { kit.Id, kit.Url, Waiting(kit.Waiting) }), ["Failed uploads", "", Waiting(worker.Waiting)]]);
        Show(_uploads, worker.Uploads.Select(static u => new[] { u.Time.ToString("HH:mm:ss", CultureInfo.InvariantCulture), u.Kit, u.Outcome }));
        var test = Owner.Get<DebugDownloadTest>()!;
        // Two cells a row, for the two columns of this card. Downloads show a dash before there is
        // progress, and the number still to come only while it isn't 0.
        Show(_watchers,
        [
            ["Moments without a frame", $"{BlockWatcher.Instance.BlockCount} noticed, {BlockWatcher.Instance.FreezeCount} very long"],
            ["The game didn't answer", $"{ANRWatchDog.AnrCount} times since the install"],
            ["Downloads", test.Progress.Length == 0 ? "–" : test.Missing == 0 ? test.Progress : $"{test.Progress}, {test.Missing} to come"],
        ]);
    }

    private static string Waiting(int count) => count == 0 ? "–" : $"{count:N0} waiting";

    /// <summary>A line for each row, a label for each column.</summary>
    private static void Show(Label[] columns, IEnumerable<string[]> rows)
    {
        // Kept as a list because each column goes through the rows again. A row needs at least as
        // many cells as there are columns, or the index fails.
        var all = rows.ToList();
        for (int i = 0; i < columns.Length; i++) columns[i].Text = string.Join('\n', all.Select(row => row[i]));
    }

    private static void Send()
    {
        QelAppLogUtil.LogAppAction("workbench_event", QelAppLogUtil.PLATFORM_ES, "sent", "by hand");
        // Asks for the upload right after logging, so the result can be watched without waiting
        // for the usual turn.
        PmRecordKit.UploadImmediately();
    }

    /// <summary>
    /// The widths name all columns but the last, which gets the rest of 1416 - 2 × 44 = 1328. With
    /// 280 and 840 that is 208, with 560 alone it is 768.
    /// </summary>
    private Label[] Card(string name, float top, float height, params float[] widths)
    {
        var card = Owner.Box(name, Width, height, Tokens.Card, 40).At(Anchor.TopLeft, 60, -top);
        card.Words(name, 36, Tokens.Teal, Anchor.Left).Size(Width - 2 * Margin, 50).At(Anchor.TopLeft, Margin, -24);
        float left = Margin;
        // The spread runs the lambda once per width and in order, which the running left edge
        // needs: 44, then 324, then 1164 for the cards with three columns. Each label is 16
        // narrower than its column, to keep neighbours apart.
        return [.. widths.Append(Width - 2 * Margin - widths.Sum()).Select(width =>
        {
            var column = card.Words("", 30, align: Anchor.TopLeft).Size(width - 16, height - Heading - 20).At(Anchor.TopLeft, left, -Heading);
            left += width;
            return column.Get<Label>()!;
        })];
    }
}
