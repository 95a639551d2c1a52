namespace QuietPieces.Game.Workbench;

/// <summary>
/// Drives downloads as no player would: one file into one place several times at once, stopped and begun again, and a crowd of pictures that
/// are paused, deleted and asked for anew. Started by hand; what is still missing at its end went wrong.
/// </summary>
public sealed class DebugDownloadTest : Component
{
    private const int Pictures = 20, FirstPart = 10, SecondPart = 5, CacheSize = 200;
    private const double LongestWait = 30;

    /// <summary>No picture has this number.</summary>
    private readonly string FileDes = QelFileUtil.RootPersistentDataPath() + "/PictureData/Zun/6100141_a";

    private readonly Dictionary<string, RequestKey> _toWatchList = [];
    private Type downloaderType = typeof(QelResumableDownloader);

    /// <summary>Pictures that haven't come yet.</summary>
    public int Missing => _toWatchList.Count;

    /// <summary>How far it is, in words.</summary>
    public string Progress { get; private set; } = "";

    /// <summary>From a server where there is one.</summary>
    private static string TestFile =>
        QelAppCnfManager.GetInstance().Remote_Cms_Url is { Length: > 0 } server ? server + "/cms_picture.zip" : StreamFileHelper.GetConfig().ab.Values.First();

    private static QelIconManager Icons => SingletonObj.CreateIns<QelDownloadManager>().IconManager;

    private string FileDes2 => FileDes + "(1)";

    public void DebugTriggerTestAllDownloadType()
    {
        downloaderType = typeof(QelFileDownloader);
        DebugTriggerDownloaderTest2();
    }

    public void DebugTriggerDownloaderTest2() => this.StartRoutine(Test2());

    public void DebugTriggerTestIconManager() => this.StartRoutine(StartPreDownloadIcon());

    /// <summary>Its folder may not be there either.</summary>
    private static void Delete(string file)
    {
        if (File.Exists(file)) File.Delete(file);
    }

    private QelDownloaderInterface StartDownload(string des)
    {
        var downloader = (QelDownloaderInterface)Activator.CreateInstance(downloaderType)!;
        downloader.SetUrl(TestFile, des);
        downloader.downloadProgress += static (_, _) => { };
        downloader.successCallbacks += static _ => { };
        downloader.failCallbacks += (_, error) => Progress = "A file failed: " + error;
        downloader.Start();
        return downloader;
    }

    private IEnumerator<Wait?> Test2()
    {
        Progress = "Files";
        Delete(FileDes);
        Delete(FileDes2);
        var first = StartDownload(FileDes);
        yield return null;
        first.Stop();
        first.Start();
        StartDownload(FileDes2).Stop();
        StartDownload(FileDes2);
        yield return Wait.Seconds(0.5f);
        QelDownloaderInterface[] last = [StartDownload(FileDes), StartDownload(FileDes2)];
        yield return Wait.Until(() => Array.TrueForAll(last, static d => d.State is DownloaderState.Success or DownloaderState.Fail));
        if (Array.TrueForAll(last, static d => d.State == DownloaderState.Success)) Progress = $"Both files are there, {new FileInfo(FileDes).Length:N0} bytes";
    }

    private void WatchItem(string url, string path) => _toWatchList[url + path] = new RequestKey(url, path);

    private void DownloadIcon(string url, string path) => Icons.GetTextureWithCallback(url, path, (key, texture) => CheckItem(key, path, texture));

    /// <summary>What ships is never copied.</summary>
    private void CheckItem(RequestKey key, string path, Texture? texture)
    {
        if (texture != null && (path.Length == 0 || key.IsUrlStreaming || File.Exists(path))) _toWatchList.Remove(key.RawUrl + path);
    }

    private void Expect(string url, string path)
    {
        WatchItem(url, path);
        DownloadIcon(url, path);
    }

    private IEnumerator<Wait?> CheckResult()
    {
        for (double end = Clock.Real + LongestWait; _toWatchList.Count > 0 && Clock.Real < end;) yield return null;
    }

    private IEnumerator<Wait?> StartPreDownloadIcon()
    {
        QelIconManager.SetMaxCacheItemCount(CacheSize);
        var pictures = QelPictureMetaMgr.instance.GetTestPictureMetas(Pictures);
        if (pictures.Count < FirstPart + SecondPart)
        {
            Progress = "There are too few pictures";
            yield break;
        }

        Progress = "Pictures one by one";
        for (int i = SecondPart - 1; i >= 0; i--)
        {
            TestIconDownloadCase(i, pictures[FirstPart + i]);
            yield return this.StartRoutine(CheckResult());
        }

        List<(string Url, string Des)> paused = [], downloading = [];
        Progress = "Pictures that are paused";
        for (int i = FirstPart - 1; i >= 0; i--)
        {
            var icon = IconOf(pictures[i]);
            DownloadIcon(icon.Url, icon.Des);
            yield return null;
            if (Icons.Pause(icon.Url, icon.Des))
            {
                paused.Add(icon);
                continue;
            }

            // It may have come in this very frame.
            if (Icons.GetCachedTexture(icon.Url, icon.Des) is null) WatchItem(icon.Url, icon.Des);
            downloading.Add(icon);
        }

        yield return this.StartRoutine(CheckResult());
        foreach (var (url, des) in paused) Expect(url, des);
        yield return this.StartRoutine(CheckResult());
        Progress = "Pictures without their files";
        foreach (var (_, des) in paused.Concat(downloading)) Delete(des);
        foreach (var (url, des) in downloading) Expect(url, des);
        yield return this.StartRoutine(CheckResult());
        Progress = "Pictures that nobody remembers";
        Icons.ClearCache();
        foreach (var (url, des) in downloading) Expect(url, des);
        yield return this.StartRoutine(CheckResult());
        Progress = Missing == 0 ? "All pictures came" : $"{Missing} pictures didn't come";
    }

    /// <summary>Each place in the list is a case of its own.</summary>
    private void TestIconDownloadCase(int position, PictureMeta picture)
    {
        var (url, des) = IconOf(picture);
        switch (position)
        {
            case 3: Expect(StreamFileHelper.GetConfig().pic.Values.Last(), ""); break;
            case 2: Expect(StreamFileHelper.GetConfig().pic.Values.First(), des); break;
            case 1: Expect(url, ""); break;
            case 0:
                Expect(url, des);
                if (FileAddress.IsShipped(url)) QelFileUtil.CopyFile(new Uri(url).LocalPath, des);
                Expect("", des);
                break;
        }
    }

    private static (string Url, string Des) IconOf(PictureMeta picture) => BasePictureItem.GetDisplayInfo(PictureDisplayEnum.RealTime, picture, smallIcon: false);
}
