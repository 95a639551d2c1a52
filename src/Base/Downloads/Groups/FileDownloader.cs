namespace QuietPieces.Base.Downloads;

/// <summary>One file, with plain actions for what becomes of it.</summary>
public class FileDownloader : QelResumableDownloader
{
    protected Action? successAction;
    protected Action<string>? failedAction;
    protected Action<int>? progressAction;

    public FileDownloader() { }

    /// <summary>Time-outs of 0 are the usual ones.</summary>
    public FileDownloader(string url, string path, int sessionTimeout, int noResponseTimeout, Action? success, Action<string>? failed, Action<int>? progress)
        : this(success, failed, progress)
    {
        SetTimeoutSeconds(sessionTimeout > 0 ? sessionTimeout : SessionTimeout, noResponseTimeout > 0 ? noResponseTimeout : NoResponseTimeout);
        BuildRequestKey(url, path);
    }

    protected FileDownloader(Action? success, Action<string>? failed, Action<int>? progress)
    {
        (successAction, failedAction, progressAction) = (success, failed, progress);
        successCallbacks += Success;
        failCallbacks += Fail;
        downloadProgress += DownloadProgress;
    }

    public virtual void StartDownload() => Start();

    public virtual void StopDownload() => Manager.Leave(this);

    protected virtual void Success(QelDownloaderInterface downloader) => successAction?.Invoke();

    protected virtual void Fail(QelDownloaderInterface downloader, string error) => failedAction?.Invoke(error);

    protected virtual void DownloadProgress(QelDownloaderInterface downloader, int progress) => progressAction?.Invoke(progress);

    /// <summary>Nothing is reported any more.</summary>
    public virtual void DestroyDownloadManager()
    {
        (successCallbacks, failCallbacks, downloadProgress) = (null, null, null);
        StopDownload();
    }
}

public sealed class FileDownloaderBuilder
{
    private string url = "";
    private string path = "";
    private int sessionTimeout;
    private int noResponseTimeout;
    private Action? successAction;
    private Action<string>? failedAction;
    private Action<int>? progressAction;

    public FileDownloaderBuilder Url(string address, string des) => With(() => (url, path) = (address, des));

    public FileDownloaderBuilder Timeout(int session, int noResponse) => With(() => (sessionTimeout, noResponseTimeout) = (session, noResponse));

    public FileDownloaderBuilder OnSuccess(Action action) => With(() => successAction = action);

    public FileDownloaderBuilder OnFail(Action<string> action) => With(() => failedAction = action);

    public FileDownloaderBuilder OnProgress(Action<int> action) => With(() => progressAction = action);

    public FileDownloader Build() => new(url, path, sessionTimeout, noResponseTimeout, successAction, failedAction, progressAction);

    private FileDownloaderBuilder With(Action set)
    {
        set();
        return this;
    }
}
