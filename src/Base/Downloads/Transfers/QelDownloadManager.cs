namespace QuietPieces.Base.Downloads;

/// <summary>The one place that fetches files. Callers that ask for the same address share its transfer.</summary>
public sealed partial class QelDownloadManager : Component
{
    private const int Domain = QelErrorDomain.QelErrorDomain_Network;
    private static readonly Dictionary<string, List<QelDownloaderInterface>> _downloadingUrlDic = [];

    /// <summary>By address: transfers that were cut off and may still hold their file for a moment.</summary>
    private readonly Dictionary<string, WebRequest> _ending = [];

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

    /// <summary>
    /// It has lost interest, and hears nothing more. A transfer without another waiting caller ends; the next one goes on where it left off.
    /// </summary>
    public void Leave(QelDownloaderInterface d)
    {
        if (!_downloadingUrlDic.TryGetValue(d.Url, out var waiting) || !waiting.Remove(d)) return;
        d.State = DownloaderState.Pending;
        if (waiting.Count > 0) return;
        _downloadingUrlDic.Remove(d.Url);
        // The transfer bears the name of its first caller, who may have left before.
        foreach (var owner in OngoingTable.Keys.Where(owner => owner.Url == d.Url).ToArray())
        {
            OngoingTable.Remove(owner, out var request);
            request!.Abort();
            _ending[d.Url] = request;
        }
    }

    public void OnDownloadSuccess(QelDownloaderInterface d) => InvokingDownloadEvent(d, DownloaderState.Success, "");

    public void OnDownLoadFail(QelDownloaderInterface d, string error) => InvokingDownloadEvent(d, DownloaderState.Fail, error);

    public void OnDownLoadProgress(string url, int progress)
    {
        if (!_downloadingUrlDic.TryGetValue(url, out var waiting)) return;
        for (int i = 0; i < waiting.Count; i++) waiting[i].downloadProgress?.Invoke(waiting[i], progress);
    }

    /// <summary>
    /// Tells everybody who waits for this address. A callback may ask for it anew.
    /// Success is told only to callers who have what they asked for. Another texture, or a file at another place, is fetched now.
    /// </summary>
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
                    if (x != d && (x is QelTextureDownloader || x.Des != d.Des))
                    {
                        x.Start();
                        continue;
                    }

                    x.successCallbacks?.Invoke(x);
                    continue;
                }

                x.ErrorMsg = error;
                x.failCallbacks?.Invoke(x, error);
            }
            catch (Exception e)
            {
                QelLog.LogFatal(Domain, "An error occurred while executing the callback for the download queue：" + e.Message, e,
                    new() { ["Url"] = x.Url, ["State"] = x.State.ToString() }, FatalLevel.Normal);
            }
        }
    }

    protected override void OnAwake() => IconManager = new QelIconManager();
}
