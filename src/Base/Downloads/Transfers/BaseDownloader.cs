namespace QuietPieces.Base.Downloads;

public enum DownloaderState
{
    Pending = 0,
    Ongoing = 1,
    Success = 2,
    Fail = 3,
}

public delegate void Success(QelDownloaderInterface downloader);

public delegate void Fail(QelDownloaderInterface downloader, string error);

/// <summary>In whole percent.</summary>
public delegate void DownloadProgress(QelDownloaderInterface downloader, int progress);

/// <summary>What a caller holds of one file on its way.</summary>
public interface QelDownloaderInterface
{
    Success? successCallbacks { get; set; }

    Fail? failCallbacks { get; set; }

    DownloadProgress? downloadProgress { get; set; }

    string Url { get; }

    string Des { get; }

    RequestKey RequestKey { get; }

    DownloaderState State { get; set; }

    string ErrorMsg { get; set; }

    void SetUrl(string url, string des);

    void Start();

    void Stop();
}

public abstract class BaseDownloader : QelDownloaderInterface
{
    public virtual Success? successCallbacks { get; set; }

    public virtual Fail? failCallbacks { get; set; }

    public virtual DownloadProgress? downloadProgress { get; set; }

    public virtual string Url { get; private set; } = "";

    public virtual string Des { get; private set; } = "";

    public virtual RequestKey RequestKey { get; private set; } = new("", "");

    public virtual DownloaderState State { get; set; }

    public virtual string ErrorMsg { get; set; } = "";

    protected static QelDownloadManager Manager => SingletonObj.CreateIns<QelDownloadManager>();

    public void BuildRequestKey(string url, string des)
    {
        RequestKey = new RequestKey(url, des);
        (Url, Des) = (RequestKey.AbsoluteUri, des);
    }

    public virtual void SetUrl(string url, string des) => BuildRequestKey(url, des);

    public virtual void Start() => State = DownloaderState.Ongoing;

    /// <summary>Never cuts off a transfer that somebody waits for.</summary>
    public virtual void Stop() => Manager.StopDownload(this);
}

public class QelFileDownloader : BaseDownloader
{
    public long MostBytes { get; init; } = 16 << 20;

    public int SessionTimeout { get; private set; } = 300;

    public int NoResponseTimeout { get; private set; } = 10;

    public void SetTimeoutSeconds(int session, int noResponse) => (SessionTimeout, NoResponseTimeout) = (session, noResponse);

    public override void Start()
    {
        base.Start();
        Manager.StartFileDownload(this);
    }
}

/// <summary>Goes on where a broken connection left off.</summary>
public class QelResumableDownloader : BaseDownloader
{
    public int SessionTimeout { get; protected set; } = 300;

    public int NoResponseTimeout { get; protected set; } = 10;

    public void SetTimeoutSeconds(int session, int noResponse) => (SessionTimeout, NoResponseTimeout) = (session, noResponse);

    public override void Start()
    {
        base.Start();
        Manager.StartResumableFileDownload(this);
    }
}

public sealed class QelTextureDownloader : BaseDownloader
{
    public Texture? ImageTexture { get; set; }

    public override void Start()
    {
        base.Start();
        Manager.StartTextureDownload(this);
    }
}
