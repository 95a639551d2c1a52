using System.Diagnostics;
using QuietPieces.Base.Core;

namespace QuietPieces.Desktop;

/// <summary>
/// What runs at a planned moment while the game is closed: shows what is due, waits a while for a click, and ends. It writes nothing, and
/// knows no window.
/// </summary>
internal static class Notifying
{
    private static readonly TimeSpan Waits = TimeSpan.FromMinutes(10);

    public static async Task Run(string folder)
    {
        PushNote[] due = [.. PushPlan.Read(folder).Due(DateTime.Now)];
        // An open game shows its notes itself.
        if (due.Length == 0 || DataFolder.IsHeld(folder)) return;
        using var notes = new DesktopNotes();
        var ended = new TaskCompletionSource<string?>(TaskCreationOptions.RunContinuationsAsynchronously);
        int open = due.Length;
        notes.Clicked += payload => ended.TrySetResult(payload);
        notes.Closed += () =>
        {
            if (Interlocked.Decrement(ref open) == 0) ended.TrySetResult(null);
        };
        bool isShown = false;
        foreach (var note in due) isShown |= await notes.Show(note.Title, note.Body, File.Exists(note.Picture) ? note.Picture
            : "", note.Payload);
        if (!isShown) return;
        await Task.WhenAny(ended.Task, Task.Delay(Waits));
        if (!ended.Task.IsCompleted || ended.Task.Result is not { } clicked) return;
        using var game = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, ["--data-dir", folder, "--open", clicked]));
    }
}
