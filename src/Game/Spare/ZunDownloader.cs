namespace QuietPieces.Game.Spare;

/// <summary>The package of a picture. Where the server lacks its newest version, an older one will do.</summary>
public sealed class ZunDownloader : FileDownloader
{
    private readonly List<int> _versionList = [];
    private readonly PictureMeta _pictureMeta;
    private int _versionIndex;

    public ZunDownloader(PictureMeta picture, string path, int sessionTimeout, int noResponseTimeout, Action? success, Action<string>? failed, Action<int>? progress)
        : base("", path, sessionTimeout, noResponseTimeout, success, failed, progress)
    {
        _pictureMeta = picture;
        if (!StreamFileHelper.GetConfig().zun.TryGetValue(picture.GetID() + ".zun", out string? address))
        {
            _versionList = picture.GetZunVersionList();
            address = picture.GetPakUrl(_versionList.Count > 0 ? _versionList[0] : 1);
        }

        BuildRequestKey(address, path);
    }

    protected override void Fail(QelDownloaderInterface downloader, string error)
    {
        if (!error.Contains("404", StringComparison.Ordinal))
        {
            failedAction?.Invoke(error);
            return;
        }

        QelLog.LogTrace("404 Not Found : " + downloader.Url);
        if (++_versionIndex >= _versionList.Count)
        {
            failedAction?.Invoke(error);
            return;
        }

        BuildRequestKey(_pictureMeta.GetPakUrl(_versionList[_versionIndex]), Des);
        StartDownload();
    }
}
