namespace QuietPieces.Base.Downloads;

/// <summary>The one place that fetches files. Whoever asks for the same address shares its transfer.</summary>
public sealed partial class QelDownloadManager : Component
{
    private const int Domain = QelErrorDomain.QelErrorDomain_Network;
    private static readonly Dictionary<string, List<QelDownloaderInterface>> _downloadingUrlDic = [];

    static QelDownloadManager() => Statics.OnReset(_downloadingUrlDic.Clear);

    /// <summary>The pictures of lists and cards.</summary>
    public QelIconManager IconManager { get; private set; } = null!;

    public Dictionary<QelDownloaderInterface, WebRequest> OngoingTable { get; } = [];

    public void StartFileDownload(QelFileDownloader downloader)
    {
        if (!CheckSameUrlDownloading(downloader, nameof(StartFileDownload))) this.StartRoutine(_StartFileDownload(downloader));
    }

    public void StartResumableFileDownload(QelResumableDownloader downloader)
    {
        if (!CheckSameUrlDownloading(downloader, nameof(StartResumableFileDownload))) this.StartRoutine(_StartResumableFileDownload(downloader));
    }

    public void StartTextureDownload(QelTextureDownloader downloader)
    {
        if (!CheckSameUrlDownloading(downloader, nameof(StartTextureDownload))) this.StartRoutine(_StartTextDownload(downloader));
    }

    /// <summary>True: it shares a transfer that runs already.</summary>
    public bool CheckSameUrlDownloading(QelDownloaderInterface d, string name)
    {
        if (_downloadingUrlDic.TryGetValue(d.Url, out var waiting))
        {
            if (!waiting.Contains(d)) waiting.Add(d);
            return true;
        }

        if (OngoingTable.ContainsKey(d)) return true;
        _downloadingUrlDic[d.Url] = [d];
        return false;
    }

    public bool DownloaderStillActive(QelDownloaderInterface d) => _downloadingUrlDic.TryGetValue(d.Url, out var waiting) && waiting.Count > 0;

    /// <summary>A transfer that its downloaders still wait for is never cut off.</summary>
    public void StopDownload(QelDownloaderInterface d, bool isText = false)
    {
        if (d.State is DownloaderState.Pending or DownloaderState.Ongoing && DownloaderStillActive(d)) return;
        if (OngoingTable.Remove(d, out var request) && !request.Done) request.Abort();
    }

    public void OnDownloadSuccess(QelDownloaderInterface d) => InvokingDownloadEvent(d, DownloaderState.Success, "");

    public void OnDownLoadFail(QelDownloaderInterface d, string error) => InvokingDownloadEvent(d, DownloaderState.Fail, error);

    public void OnDownLoadProgress(string url, int progress)
    {
        if (!_downloadingUrlDic.TryGetValue(url, out var waiting)) return;
        for (int i = 0; i < waiting.Count; i++) waiting[i].downloadProgress?.Invoke(waiting[i], progress);
    }

    /// <summary>Tells everybody who waits for this address. A callback may ask for it anew.</summary>
    public void InvokingDownloadEvent(QelDownloaderInterface d, DownloaderState state, string error)
    {
        if (!_downloadingUrlDic.Remove(d.Url, out var waiting)) return;
        foreach (var x in waiting)
        {
            x.State = state;
            try
            {
                if (state == DownloaderState.Success)
                {
                    x.successCallbacks?.Invoke(x);
                    continue;
                }

                x.ErrorMsg = error;
                x.failCallbacks?.Invoke(x, error);
            }
            catch (Exception e)
            {
                QelLog.LogFatal(Domain, "An error occurred while executing the callback for the download queue：" + e.Message, e, new() { ["Url"] = x.Url, ["State"] = x.State.ToString() }, FatalLevel.Normal);
            }
        }
    }

    protected override void OnAwake() => IconManager = new QelIconManager();
}
