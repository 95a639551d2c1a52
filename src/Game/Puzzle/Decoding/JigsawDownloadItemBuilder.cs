namespace QuietPieces.Game.Puzzle;

/// <summary>The two files of a puzzle: its picture and its colours. What ships with the game is copied from there.</summary>
public sealed class JigsawDownloadItemBuilder : IPictureDownloadBuilder
{
    private const int ImageSizeKb = 3000, DataSizeKb = 20;

    public static DownloadItem? BuildPuzzleImageDownloadItem(JigsawPictureMeta record) =>
        Item(record, isData: false, record.GetDisplayImageDes(), "puzzleImage", "puzzle image", ImageSizeKb);

    public static DownloadItem? BuildPuzzleDataDownloadItem(JigsawPictureMeta record) =>
        Item(record, isData: true, record.GetImageDataDes(), "puzzleData", "puzzle image data", DataSizeKb);

    public static string GetPuzzleDataPath(JigsawPictureMeta record, bool isData)
    {
        var shipped = StreamFileHelper.GetConfig();
        string id = record.PictureMeta.GetID();
        string? own = isData ? shipped.data.GetValueOrDefault(id + PictureMeta.JsonData) : shipped.ab.GetValueOrDefault(id + PictureMeta.AssetBundleSuffix);
        if (!string.IsNullOrEmpty(own)) return own;
        return isData ? record.GetImageDataUrl() : record.GetDisplayImageUrl();
    }

    /// <summary>Both or none: a half pair is fetched anew.</summary>
    public static List<DownloadItem> BuildJigsawCoreDownloadItems(JigsawPictureMeta record)
    {
        bool image = File.Exists(record.GetDisplayImageDes()), data = File.Exists(record.GetImageDataDes());
        if (image != data) PatientFiles.Delete(image ? record.GetDisplayImageDes() : record.GetImageDataDes());
        return Missing(record);
    }

    public List<DownloadItem> CreateDownloadItems(PaintInfoBase paintInfo) => Missing((JigsawPictureMeta)paintInfo);

    private static List<DownloadItem> Missing(JigsawPictureMeta record)
    {
        var items = new List<DownloadItem>();
        PaintUtils.AddNotNullItem(items, BuildPuzzleImageDownloadItem(record));
        PaintUtils.AddNotNullItem(items, BuildPuzzleDataDownloadItem(record));
        return items;
    }

    private static DownloadItem? Item(JigsawPictureMeta record, bool isData, string path, string name, string words, int sizeKb)
    {
        string address = GetPuzzleDataPath(record, isData);
        if (File.Exists(path) && !DropOutdated(path, address)) return null;
        var downloader = new FileDownloader(
            address, path, 0, 0, () => QelLog.LogTrace(words + " download success"), error => QelLog.LogTrace($"{words} download fail, {error}"), null);
        return new DownloadItem(name, downloader, sizeKb, required: true);
    }

    /// <summary>A picture may ship sharper than it did when the player first opened it. What can't be deleted is still good to play.</summary>
    private static bool DropOutdated(string path, string address)
    {
        if (!FileAddress.IsShipped(address)) return false;
        try
        {
            if (new FileInfo(new Uri(address).LocalPath).Length == new FileInfo(path).Length) return false;
            PatientFiles.Delete(path);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The copy of a picture stays as it is: {e.Message}");
            return false;
        }
    }
}
