/*
 * Hands log lines to Received at once, on the calling thread, and queues them for ReceivedOnMain,
 * which GameLoop serves through HandOver. Exceptions first pass a table of repeats: a known one is
 * only counted, and CountRepeats later writes the count as one error line.
 */
using System.Collections.Concurrent;

namespace QuietPieces.Engine;

public enum LogKind
{
    Info,
    Warning,
    Error,
    Exception,
}

public sealed record LogEntry(LogKind Kind, string Text, string Stack);

/// <summary>Lines of the engine and of the game. What throws in every frame is named once, then counted.</summary>
public static class Log
{
    private const double CountEvery = 10;
    private static readonly ConcurrentQueue<LogEntry> ForMain = new();
    private static readonly Dictionary<string, Repeat> Repeats = [];

    static Log() => Statics.OnReset(Reset);

    /// <summary>Inside the call that logs, on its thread.</summary>
    public static event Action<LogEntry>? Received;

    /// <summary>Later, on the main thread.</summary>
    public static event Action<LogEntry>? ReceivedOnMain;

    public static void Info(string text) => Write(LogKind.Info, text);

    public static void Warning(string text) => Write(LogKind.Warning, text);

    public static void Error(string text) => Write(LogKind.Error, text);

    public static void Exception(Exception e)
    {
        string text = $"{e.GetType().Name}: {e.Message}", stack = e.StackTrace ?? "";
        int end = stack.IndexOf('\n');
        lock (Repeats)
        {
            // Type, message and innermost stack line make the key, so the same error thrown in two
            // places is named twice.
            string key = text + (end < 0 ? stack : stack[..end]);
            if (Repeats.TryGetValue(key, out var repeat))
            {
                repeat.Count++;
                return;
            }

            // With 1000 keys held, a new exception is still written, but each time in full.
            if (Repeats.Count < 1000) Repeats[key] = new Repeat(text) { Since = Clock.Real };
        }

        Write(LogKind.Exception, text, e.ToString());
    }

    internal static void HandOver()
    {
        CountRepeats();
        while (ForMain.TryDequeue(out var entry))
        {
            try
            {
                ReceivedOnMain?.Invoke(entry);
            }
            catch (Exception e)
            {
                Console.Error.WriteLine(e);
            }
        }
    }

    private static void CountRepeats()
    {
        if (Repeats.Count == 0) return;
        List<string>? lines = null;
        lock (Repeats)
        {
            foreach (var (key, repeat) in Repeats)
            {
                // Thrown 60 times a second from 3.0 on, an error gets a line at about 13.0 with
                // some 600 more times, and the count starts again.
                if (Clock.Real - repeat.Since < CountEvery) continue;
                if (repeat.Count == 0)
                {
                    // Quiet again: the next one counts as new.
                    Repeats.Remove(key);
                    continue;
                }

                (lines ??= []).Add($"{repeat.Text} ({repeat.Count} more times)");
                repeat.Count = 0;
                repeat.Since = Clock.Real;
            }
        }

        // Only after the loop: a listener that logs a new exception adds to Repeats, which would
        // break the enumeration.
        foreach (string line in lines ?? []) Write(LogKind.Error, line);
    }

    private static void Write(LogKind kind, string text, string stack = "")
    {
        var entry = new LogEntry(kind, text, stack);
        try
        {
            Received?.Invoke(entry);
        }
        catch (Exception e)
        {
            // Goes to the console, because logging it would enter Write again from its own
            // failure.
            Console.Error.WriteLine(e);
        }

        // Nothing is queued while nobody listens, so a late subscriber misses earlier lines.
        if (ReceivedOnMain is not null) ForMain.Enqueue(entry);
    }

    private static void Reset()
    {
        lock (Repeats) Repeats.Clear();
        ForMain.Clear();
        (Received, ReceivedOnMain) = (null, null);
    }

    private sealed class Repeat(string text)
    {
        public readonly string Text = text;
        public int Count;
        /// <summary>
        /// Clock.Real when the current count began.
        /// </summary>
        public double Since;
    }
}
