namespace QuietPieces.Engine;

/// <summary>
/// Decoding, packing and files, off the main thread. Results are handed over there in the order in which the work was begun.
/// Such work never waits for the main thread, because the main thread may wait for it.
/// </summary>
public static class Background
{
    private static readonly Lock Gate = new();
    private static readonly List<Job> Open = [];

    static Background() => Statics.OnReset(() => Finish(TimeSpan.FromSeconds(3)));

    internal static bool Idle
    {
        get
        {
            lock (Gate) return Open.Count == 0;
        }
    }

    /// <summary>A slow disk: what is ready comes later, in its order.</summary>
    internal static bool Waits { get; set; }

    public static Task Run(Action work) => Run(Answering(work));

    public static Task<T> Run<T>(Func<T> work) => Begin(work, isOutside: false);

    /// <summary>
    /// For what waits for the player's drives or for other programs, which may never answer. It keeps no thread from other work, and is handed
    /// over as soon as it is ready, whatever else is open.
    /// </summary>
    public static Task<T> RunOutside<T>(Func<T> work) => Begin(work, isOutside: true);

    public static Task RunOutside(Action work) => RunOutside(Answering(work));

    /// <summary>Hands over what is ready, in its order.</summary>
    internal static void HandOver()
    {
        while (!Waits && TryTake(out var next)) next.Deliver();
    }

    /// <summary>Waits for all that is open, without handing it over.</summary>
    internal static bool WaitForOpen(TimeSpan atMost, bool outside = true)
    {
        Task[] tasks;
        lock (Gate) tasks = Open.Where(j => outside || !j.IsOutside).Select(j => j.Task).ToArray();
        return Task.WaitAll(tasks.Select(t => t.ContinueWith(static _ => { }, TaskContinuationOptions.ExecuteSynchronously)).ToArray(), atMost);
    }

    internal static void Finish(TimeSpan atMost)
    {
        Waits = false;
        WaitForOpen(atMost);
        lock (Gate) Open.Clear();
    }

    private static Func<bool> Answering(Action work) => () =>
    {
        work();
        return true;
    };

    private static Task<T> Begin<T>(Func<T> work, bool isOutside)
    {
        // Off the main thread, no caller's code may go on inside our queue.
        var done = new TaskCompletionSource<T>(MainThread.IsCurrent ? TaskCreationOptions.None : TaskCreationOptions.RunContinuationsAsynchronously);
        lock (Gate)
        {
            var task = isOutside ? Task.Factory.StartNew(work, CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default) : Task.Run(work);
            Open.Add(new Job(task, isOutside, () =>
            {
                if (task.IsFaulted) done.SetException(task.Exception!.InnerExceptions);
                else if (task.IsCanceled) done.SetCanceled();
                else done.SetResult(task.Result);
            }));
        }

        return done.Task;
    }

    private static bool TryTake(out Job next)
    {
        lock (Gate)
        {
            bool isTheirTurn = true;
            for (int i = 0; i < Open.Count; i++)
            {
                next = Open[i];
                if (next.Task.IsCompleted && (isTheirTurn || next.IsOutside))
                {
                    Open.RemoveAt(i);
                    return true;
                }

                isTheirTurn &= next.IsOutside;
            }
        }

        next = default;
        return false;
    }

    private readonly record struct Job(Task Task, bool IsOutside, Action Deliver);
}

public static class Tasks
{
    /// <summary>
    /// For async methods that aren't awaited: their exception reaches the log. One that was cancelled has ended as it should.
    /// What waits for work that a closed game dropped never ends, so nothing may wait for this in turn, not even the runtime.
    /// </summary>
    public static void Forget(this Task task) => task.ContinueWith(static t => Log.Exception(t.Exception!.InnerException!),
        CancellationToken.None, TaskContinuationOptions.OnlyOnFaulted | TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);
}
