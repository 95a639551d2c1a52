namespace QuietPieces.Game.Downloads;

/// <summary>Fetches one picture: its thumbnail, then what it is played with. It can stop, and go on where it was.</summary>
public sealed class PreDownloader(PaintInfoBase paintInfo, bool isSmallIcon, bool isColorIcon, Action<bool, PreDownloader> onAction, bool isNeedIcon)
{
    private bool _isIconDownloaded;
    private GroupFileDownloader? _zunDownloader;
    private QelTextureDownloader? _iconDownloader;

    static PreDownloader() => Statics.OnReset(static () => IsJigsawDownload = null);

    /// <summary>Whether a puzzle's files are there. Only the puzzle knows them.</summary>
    public static Func<PaintInfoBase, bool>? IsJigsawDownload { get; set; }

    public PaintInfoBase PaintInfo => paintInfo;

    private PictureMeta Picture => paintInfo.PictureMeta;

    public static bool IsZunDownloaded(PaintInfoBase paintInfo) =>
        paintInfo.PictureMeta.IsPuzzle ? IsJigsawDownload?.Invoke(paintInfo) ?? false : paintInfo.PictureMeta.IsZunDownloaded();

    public void StartDownload()
    {
        var (url, path) = BasePictureItem.GetDisplayInfo(isColorIcon ? PictureDisplayEnum.Complete : PictureDisplayEnum.RealTime, Picture, isSmallIcon);
        if (isNeedIcon && !QelUtils.FileExists(path) && !FileAddress.IsShipped(url)) FetchIcon(url, path);
        else OnIcon(true);
    }

    /// <summary>Nothing is told any more. A thumbnail is small and may still come.</summary>
    public void StopDownload()
    {
        _zunDownloader?.StopDownload();
        (_zunDownloader, _iconDownloader) = (null, null);
    }

    private void FetchIcon(string url, string path)
    {
        var icon = _iconDownloader = new QelTextureDownloader();
        icon.successCallbacks = _ =>
        {
            // Lists read its file; it isn't in sight now.
            icon.ImageTexture?.Dispose();
            if (icon == _iconDownloader) OnIcon(true);
        };
        icon.failCallbacks = (_, _) =>
        {
            if (icon == _iconDownloader) OnIcon(false);
        };
        icon.SetUrl(url, path);
        icon.Start();
    }

    private void OnIcon(bool isThere)
    {
        (_iconDownloader, _isIconDownloaded) = (null, isThere);
        if (IsZunDownloaded(paintInfo))
        {
            Finish();
            return;
        }

        // A group that has ended can't start again, and this one asks only for what is still missing.
        var group = _zunDownloader = new GroupFileDownloader(DownloadSuccess, DownloadFail, null);
        group.SetTimeoutSeconds(PreDownloadHelper.DownloadTimeout, PreDownloadHelper.DownloadTimeout);
        foreach (var item in CorePlayHelper.GetDownloadItemBuilder(Picture).CreateDownloadItems(paintInfo)) group.AddItem(item);
        group.StartDownload();
    }

    private void DownloadSuccess()
    {
        PreDownloadReport.Completed(Picture, true);
        Finish();
    }

    private void DownloadFail(string error)
    {
        QelLog.LogTrace($"Picture {Picture.GetID()} can't be fetched ahead: {error}");
        _zunDownloader = null;
        Picture.SetPreDownloadStatus(PreDownloadStatus.NoStart);
        PreDownloadReport.Completed(Picture, false);
        onAction(false, this);
    }

    private void Finish()
    {
        _zunDownloader = null;
        Picture.SetPreDownloadStatus(PreDownloadStatus.Completed);
        onAction(_isIconDownloaded, this);
    }
}
