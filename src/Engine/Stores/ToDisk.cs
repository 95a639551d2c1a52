namespace QuietPieces.Engine;

/// <summary>
/// What is written waits in the computer's memory, often for half a minute, and a power cut takes it along. Files that are named here are on the disk
/// a few seconds later. In real time, from a thread of its own: no frame waits for a disk. Any thread.
/// </summary>
public static class ToDisk
{
    private const int AfterMs = 3000;
    private static readonly HashSet<string> Changed = [];
    private static readonly Timer Due = new(static _ => Flush());

    static ToDisk() => Statics.OnReset(static () =>
    {
        lock (Changed) Changed.Clear();
    });

    /// <summary>After the write.</summary>
    public static void Soon(string file)
    {
        lock (Changed)
        {
            if (Changed.Add(file) && Changed.Count == 1) Due.Change(AfterMs, Timeout.Infinite);
        }
    }

    private static void Flush()
    {
        string[] files;
        lock (Changed)
        {
            files = [.. Changed];
            Changed.Clear();
        }

        foreach (string file in files)
        {
            try
            {
                using var open = File.OpenHandle(file, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete);
                RandomAccess.FlushToDisk(open);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // Gone or merged into another one since, or a disk that fails: the next write says so.
            }
        }
    }
}
