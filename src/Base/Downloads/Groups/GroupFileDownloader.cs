namespace QuietPieces.Base.Downloads;

/// <summary>One file of a group. Its expected size is its share of the group's progress.</summary>
public sealed class DownloadItem(string name, FileDownloader? fileDownloader, long maySizeKb, bool required)
{
    public const int STATUS_IDLE = 0;
    public const int STATUS_LOADING = 1;
    public const int STATUS_SUCCESS = 2;
    public const int STATUS_FAILED = 3;

    public string Name { get; } = name;

    /// <summary>Without it the group fails. What ships is read where it lies when a full disk has no room for a copy.</summary>
    public bool Required { get; } = required && !FileAddress.IsShipped(fileDownloader?.Url ?? "");

    public long MaySizeKb { get; } = maySizeKb;

    public int Progress { get; set; }

    public float ProgressPercent { get; set; }

    public int Status { get; set; }

    public FileDownloader? FileDownloader { get; } = fileDownloader;

    public string? Url => FileDownloader?.Url;
}

/// <summary>Several files as one task, with required and optional ones.</summary>
public sealed class GroupFileDownloader(Action? success, Action<string>? failed, Action<int>? progress) : FileDownloader(success, failed, progress)
{
    private readonly List<DownloadItem> _downloadItems = new(3);

    public int Status { get; private set; }

    public void AddItem(DownloadItem item) => _downloadItems.Add(item);

    /// <summary>A group without files succeeds at once.</summary>
    public override void StartDownload()
    {
        Status = DownloadItem.STATUS_LOADING;
        if (_downloadItems.Count == 0)
        {
            OnGroupTaskOver(true);
            successAction?.Invoke();
            return;
        }

        long total = Math.Max(1, _downloadItems.Sum(static item => item.MaySizeKb));
        foreach (var item in _downloadItems)
        {
            item.ProgressPercent = (float)item.MaySizeKb / total;
            item.Status = DownloadItem.STATUS_LOADING;
        }

        foreach (var item in _downloadItems.ToArray())
        {
            if (item.FileDownloader is not { } downloader) continue;
            Forget(downloader);
            downloader.successCallbacks += Success;
            downloader.failCallbacks += Fail;
            downloader.downloadProgress += DownloadProgress;
            downloader.StartDownload();
        }
    }

    /// <summary>Nothing is reported, and what nobody else waits for ends. It may be started again, and goes on with what came.</summary>
    public override void StopDownload()
    {
        Status = DownloadItem.STATUS_IDLE;
        foreach (var item in _downloadItems)
        {
            item.Status = DownloadItem.STATUS_IDLE;
            if (item.FileDownloader is not { } downloader) continue;
            Forget(downloader);
            downloader.StopDownload();
        }
    }

    public override void DestroyDownloadManager()
    {
        OnGroupTaskOver(false);
        base.DestroyDownloadManager();
    }

    /// <summary>Nobody hears of what still runs.</summary>
    public void OnGroupTaskOver(bool success)
    {
        Status = success ? DownloadItem.STATUS_SUCCESS : DownloadItem.STATUS_FAILED;
        DownloadItem[] items = [.. _downloadItems];
        _downloadItems.Clear();
        foreach (var item in items) item.FileDownloader?.DestroyDownloadManager();
    }

    protected override void Success(QelDownloaderInterface downloader)
    {
        Mark(downloader, DownloadItem.STATUS_SUCCESS);
        FinishIfOver("");
    }

    protected override void Fail(QelDownloaderInterface downloader, string error)
    {
        Mark(downloader, DownloadItem.STATUS_FAILED);
        FinishIfOver(error);
    }

    protected override void DownloadProgress(QelDownloaderInterface downloader, int progress)
    {
        float sum = 0;
        foreach (var item in _downloadItems)
        {
            if (item.Url == downloader.Url) item.Progress = progress;
            sum += item.ProgressPercent * item.Progress;
        }

        progressAction?.Invoke((int)(sum + 0.001f));
    }

    private void Forget(FileDownloader downloader)
    {
        downloader.successCallbacks -= Success;
        downloader.failCallbacks -= Fail;
        downloader.downloadProgress -= DownloadProgress;
    }

    private void Mark(QelDownloaderInterface downloader, int status)
    {
        foreach (var item in _downloadItems)
        {
            if (item.Url == downloader.Url) item.Status = status;
        }
    }

    private void FinishIfOver(string error)
    {
        if (_downloadItems.Count == 0) return;
        if (_downloadItems.Exists(static item => item.Required && item.Status == DownloadItem.STATUS_FAILED))
        {
            OnGroupTaskOver(false);
            failedAction?.Invoke(error);
        }
        else if (!_downloadItems.Exists(static item => item.Status == DownloadItem.STATUS_LOADING))
        {
            OnGroupTaskOver(true);
            successAction?.Invoke();
        }
    }
}
