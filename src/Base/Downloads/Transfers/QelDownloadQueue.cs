/*
 * Holds downloads in two lists: items wait and run in _WorkingQueue and move to _FinishedQueue
 * when they end. _CheckToDownloadMore is the one place that starts them; adding an item, resuming
 * and the end of an item lead to it. An end is heard through the item's callbacks, which the queue
 * fills with OnSuccess and OnFail where they are empty. Since the queue begins paused, items added
 * before Resume only wait.
 */
namespace QuietPieces.Base.Downloads;

/// <summary>Runs downloads, only so many at a time, and keeps those that have ended. It begins paused.</summary>
public sealed class QelDownloadQueue
{
    private readonly LinkedList<QelDownloaderInterface> _WorkingQueue = [];
    private readonly LinkedList<QelDownloaderInterface> _FinishedQueue = [];
    private int _MaxConcurrentCount = 2;

    public event OneItemSuccess? oneItemSuccess;

    public event OneItemFail? oneItemFail;

    public event QueueFinished? queueFinished;

    public delegate void OneItemSuccess(QelDownloadQueue queue, QelDownloaderInterface item);

    public delegate void OneItemFail(QelDownloadQueue queue, QelDownloaderInterface item, string error);

    public delegate void QueueFinished(QelDownloadQueue queue, IReadOnlyCollection<QelDownloaderInterface> finished);

    public enum QelDownloadQueueState
    {
        Working = 0,
        Paused = 1,
    }

    public QelDownloadQueueState State { get; private set; } = QelDownloadQueueState.Paused;

    /// <summary>
    /// Counts from the next check on. It neither stops what runs nor starts more by itself.
    /// </summary>
    public void SetMaxConcurrent(int count) => _MaxConcurrentCount = count;

    public void Add(string url, string des)
    {
        var item = new QelFileDownloader();
        item.SetUrl(url, des);
        AddToWorkingQueue(item);
    }

    /// <summary>Forgets how an earlier download of the same address ended.</summary>
    public bool Add(QelDownloaderInterface item)
    {
        CheckRetryItem(item);
        AddToWorkingQueue(item);
        return true;
    }

    /// <summary>False for what is on its way already.</summary>
    public bool Pause(string url)
    {
        for (var node = _WorkingQueue.First; node is not null; node = node.Next)
        {
            // Only a pending item matches. It leaves the list altogether, so it must be added
            // again to be fetched.
            if (node.Value.Url != url || node.Value.State != DownloaderState.Pending) continue;
            _WorkingQueue.Remove(node);
            return true;
        }

        return false;
    }

    /// <summary>What runs goes on; nothing new begins.</summary>
    public void Pause()
    {
        // Set before the items are stopped, because OnFail reads it to tell a pause from a real
        // failure.
        State = QelDownloadQueueState.Paused;
        foreach (var item in _WorkingQueue.ToArray()) item.Stop();
    }

    public void Resume()
    {
        // Must come first, as the check returns at once while paused. With nothing to do, resuming
        // raises queueFinished right away.
        State = QelDownloadQueueState.Working;
        _CheckToDownloadMore();
    }

    /// <summary>
    /// True for an item that still waits, too: being in the working list is enough.
    /// </summary>
    public bool IsRunning(string url)
    {
        for (var node = _WorkingQueue.First; node is not null; node = node.Next)
        {
            if (node.Value.Url == url) return true;
        }

        return false;
    }

    public List<QelDownloaderInterface> GetWorkingQueue() => [.. _WorkingQueue];

    public List<QelDownloaderInterface> GetFinishQueue() => [.. _FinishedQueue];

    public bool CheckRetryItem(QelDownloaderInterface item)
    {
        for (var node = _FinishedQueue.First; node is not null; node = node.Next)
        {
            if (node.Value.Url != item.Url) continue;
            _FinishedQueue.Remove(node);
            return true;
        }

        return false;
    }

    private void AddToWorkingQueue(QelDownloaderInterface item)
    {
        item.State = DownloaderState.Pending;
        item.successCallbacks ??= OnSuccess;
        item.failCallbacks ??= OnFail;
        _WorkingQueue.AddLast(item);
        _CheckToDownloadMore();
    }

    private void _CheckToDownloadMore()
    {
        if (State == QelDownloadQueueState.Paused) return;
        if (_WorkingQueue.Count == 0)
        {
            // Listeners get the live list, not a copy, and it still holds items from earlier
            // rounds.
            queueFinished?.Invoke(this, _FinishedQueue);
            return;
        }

        int running = 0;
        foreach (var item in _WorkingQueue) running += item.State == DownloaderState.Ongoing ? 1 : 0;
        if (running >= _MaxConcurrentCount) return;
        // With a limit of 3, one item ongoing and four pending, the first two pending ones start.
        // The array is needed because a start may end in a callback that changes the list.
        foreach (var item in _WorkingQueue.Where(static i => i.State == DownloaderState.Pending).Take(_MaxConcurrentCount - running).ToArray()) item.Start();
    }

    private void OnSuccess(QelDownloaderInterface item)
    {
        Finish(item);
        oneItemSuccess?.Invoke(this, item);
        (item.successCallbacks, item.failCallbacks) = (null, null);
        // The finished list keeps the item, and would keep its picture in memory with it.
        // Listeners of oneItemSuccess have to take the texture during the event.
        if (item is QelTextureDownloader texture) texture.ImageTexture = null;
        _CheckToDownloadMore();
    }

    private void OnFail(QelDownloaderInterface item, string error)
    {
        if (State == QelDownloadQueueState.Paused)
        {
            // It gets another chance.
            item.State = DownloaderState.Pending;
            // Added only if missing, so that one item doesn't stand in the list twice.
            if (!_WorkingQueue.Contains(item)) _WorkingQueue.AddLast(item);
            return;
        }

        Finish(item);
        (item.successCallbacks, item.failCallbacks) = (null, null);
        // The callbacks are empty by now, so a listener may add the item again from here and it
        // gets hooked up anew.
        oneItemFail?.Invoke(this, item, error);
        _CheckToDownloadMore();
    }

    private void Finish(QelDownloaderInterface item)
    {
        _FinishedQueue.AddLast(item);
        _WorkingQueue.Remove(item);
    }
}
