namespace QuietPieces.Engine;

/// <summary>
/// Decoding, packing and files, off the main thread. Results are handed over there in the order in which the work was begun.
/// Such work never waits for the main thread, because the main thread may wait for it.
/// </summary>
public static class Background
{
    private static readonly Lock Gate = new();
    private static readonly Queue<Job> Open = [];

    static Background() => Statics.OnReset(() => Finish(TimeSpan.FromSeconds(3)));

    internal static bool Idle
    {
        get
        {
            lock (Gate) return Open.Count == 0;
        }
    }

    public static Task Run(Action work) => Run(() =>
    {
        work();
        return true;
    });

    public static Task<T> Run<T>(Func<T> work)
    {
        // Off the main thread, no caller's code may go on inside our queue.
        var done = new TaskCompletionSource<T>(MainThread.IsCurrent ? TaskCreationOptions.None : TaskCreationOptions.RunContinuationsAsynchronously);
        lock (Gate)
        {
            var task = Task.Run(work);
            Open.Enqueue(new Job(task, () =>
            {
                if (task.IsFaulted) done.SetException(task.Exception!.InnerExceptions);
                else if (task.IsCanceled) done.SetCanceled();
                else done.SetResult(task.Result);
            }));
        }

        return done.Task;
    }

    /// <summary>Hands over what is ready, in its order.</summary>
    internal static void HandOver()
    {
        while (true)
        {
            Job next;
            lock (Gate)
            {
                if (!Open.TryPeek(out next) || !next.Task.IsCompleted) return;
                Open.Dequeue();
            }

            next.Deliver();
        }
    }

    /// <summary>Waits for all that is open, without handing it over.</summary>
    internal static bool WaitForOpen(TimeSpan atMost)
    {
        Task[] tasks;
        lock (Gate) tasks = Open.Select(j => j.Task).ToArray();
        return Task.WaitAll(tasks.Select(t => t.ContinueWith(static _ => { }, TaskContinuationOptions.ExecuteSynchronously)).ToArray(), atMost);
    }

    internal static void Finish(TimeSpan atMost)
    {
        WaitForOpen(atMost);
        lock (Gate) Open.Clear();
    }

    private readonly record struct Job(Task Task, Action Deliver);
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
