namespace QuietPieces.Base.Images;

public delegate void IconCallback(RequestKey key, Texture? texture);

public readonly record struct LRUCacheItem<TKey, TValue>(TKey Key, TValue Value);

/// <summary>The small pictures of lists and cards: from memory, from their file, or from the network. What is on the screen is never freed.</summary>
public sealed partial class QelIconManager
{
    private readonly QelDownloadQueue _downloadQueue = new();
    private readonly QelDownloadQueue _localDownloadQueue = new();
    private readonly Dictionary<string, List<Request>> _requests = [];

    public QelIconManager()
    {
        MgrLowMemory.AddLowMemoryCallback(ClearCache);
        // A window that only lost the focus is still looked at.
        QelLifecycleManager.Instance.AddApplicationToBackgroundOnCurrentThreadAction(_ => ClearCache());
        Begin(_downloadQueue, Math.Min(Environment.ProcessorCount + 1, 6));
        Begin(_localDownloadQueue, 2);
    }

    /// <summary>No further download from the network begins until Resume.</summary>
    public void Pause() => _downloadQueue.Pause();

    public void Resume() => _downloadQueue.Resume();

    /// <summary>False for what is on its way already, and for what others than this one wait for, too.</summary>
    public bool Pause(string url, string path, IconCallback? only = null)
    {
        string address = new RequestKey(url, path).AbsoluteUri;
        if (only is not null && _requests.TryGetValue(address, out var waiting) && waiting.Exists(request => request.Callback != only)) return false;
        if (!QueueOf(address).Pause(address)) return false;
        _requests.Remove(address);
        return true;
    }

    /// <summary>Calls back inside the call for what is in memory.</summary>
    public void GetTextureWithCallback(string url, string path, IconCallback callback, bool keepInMemory = true)
    {
        var key = new RequestKey(url, path);
        if (Find(key.AbsoluteUri) is { } known)
        {
            callback(key, known);
            return;
        }

        // A picture from the network was kept under its address, before its file was there.
        if (key.RawUrl.Length > 0 && Find(key.RawUrl) is { } fresh)
        {
            callback(key, fresh);
            return;
        }

        if (key.IsUrlLocal && !key.DesFileReady)
        {
            callback(key, null);
            return;
        }

        if (!_requests.TryGetValue(key.AbsoluteUri, out var waiting)) _requests[key.AbsoluteUri] = waiting = [];
        waiting.Add(new Request(key, callback, keepInMemory));
        var queue = QueueOf(key.AbsoluteUri);
        if (queue.IsRunning(key.AbsoluteUri)) return;
        var downloader = new QelTextureDownloader();
        downloader.SetUrl(url, path);
        queue.Add(downloader);
    }

    /// <summary>What the network brought so far.</summary>
    public Dictionary<string, object?> GetDownloadIconInfo(int seconds)
    {
        static bool FromNetwork(QelDownloaderInterface d) => d.Url.StartsWith("http", StringComparison.Ordinal);
        QelDownloaderInterface[] finished = [.. _downloadQueue.GetFinishQueue().Where(FromNetwork)];
        QelDownloaderInterface[] failed = [.. finished.Where(static d => d.State == DownloaderState.Fail)];
        return new()
        {
            ["is_first_launch"] = QelFAppInfo.IsFirstLaunch,
            ["n_seconds"] = seconds,
            ["current_queue_count"] = _downloadQueue.GetWorkingQueue().Count(FromNetwork),
            ["success_count"] = finished.Count(static d => d.State == DownloaderState.Success),
            ["failed_count"] = failed.Length,
            ["failed_reason"] = failed.Length == 0 ? "none" : string.Concat(failed.Take(5).Select(static d => $"{ExtractPicId(d.Url)}:{d.ErrorMsg};")),
        };
    }

    /// <summary>".../1234_i.png" is 1234.</summary>
    public static string ExtractPicId(string? url)
    {
        if (string.IsNullOrEmpty(url) || !url.Contains('/')) return "";
        string name = url[(url.LastIndexOf('/') + 1)..];
        return name.Contains('_') ? name[..name.IndexOf('_')] : name;
    }

    private QelDownloadQueue QueueOf(string address) => FileAddress.IsFile(address) ? _localDownloadQueue : _downloadQueue;

    private void Begin(QelDownloadQueue queue, int atOnce)
    {
        queue.SetMaxConcurrent(atOnce);
        queue.oneItemSuccess += (_, item) => Answer(item, ((QelTextureDownloader)item).ImageTexture);
        queue.oneItemFail += (_, item, _) => Answer(item, null);
        queue.Resume();
    }

    private void Answer(QelDownloaderInterface item, Texture? texture)
    {
        if (!_requests.Remove(item.RequestKey.AbsoluteUri, out var waiting)) return;
        foreach (var request in waiting)
        {
            try
            {
                if (request.Keep && texture is not null) _AddTextureToCache(item.RequestKey.AbsoluteUri, texture);
                request.Callback(request.Key, texture);
            }
            catch (Exception e)
            {
                QelLog.LogFatal(QelErrorDomain.HandledException, "IconManagerError GetTextureWithCallback", e, null, FatalLevel.Normal);
            }
        }
    }

    private readonly record struct Request(RequestKey Key, IconCallback Callback, bool Keep);
}
