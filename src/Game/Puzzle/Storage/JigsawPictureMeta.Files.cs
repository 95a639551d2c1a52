using System.Globalization;

namespace QuietPieces.Game.Puzzle;

// The files of a puzzle: those of each difficulty stand beside each other.
public sealed partial class JigsawPictureMeta
{
    private const string Progress = "progress_";

    private string Number => Difficult.ToString(CultureInfo.InvariantCulture);

    public static string SavePath(PictureMeta picture, string name) => $"{QelFileUtil.InternalPersistentDataPath()}/puzzle/{picture.GetID()}/{name}";

    public static string GetPaintingPngPath(PictureMeta picture, IconSize size) => SavePath(picture, $"progress_{size}_png");

    /// <summary>Of several games of one picture the last one counts. 0 where there is none.</summary>
    public static int FindLatestSaved(PictureMeta picture)
    {
        string folder = SavePath(picture, "");
        if (!Directory.Exists(folder)) return 0;
        return Directory.GetFiles(folder, Progress + "*").OrderByDescending(File.GetLastWriteTimeUtc)
            .Select(static file => int.TryParse(Path.GetFileName(file)[Progress.Length..], NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? number : 0)
            .FirstOrDefault(IsDifficultyLegal);
    }

    public string GetProgressSavePath() => SavePath(PictureMeta, Progress + Number);

    public string GetTimeStampSavePath() => SavePath(PictureMeta, "timestamp_" + Number);

    /// <summary>Older games left it; it is only deleted.</summary>
    public string GetShapeInfoSavePath() => SavePath(PictureMeta, "shape_info_" + Number);

    /// <summary>The first format; it is only deleted.</summary>
    public string GetProgressSaveV1Path() => SavePath(PictureMeta, "progress");

    public string GetProgressImageSavePath(IconSize size) => GetPaintingPngPath(PictureMeta, size);

    public string GetDisplayImageUrl() => PictureMeta.GetPakAssetBundleUrl();

    public string GetDisplayImageDes() => PictureMeta.GetPakAssetBundleFullPath();

    public string GetImageDataUrl() => _imageDataUrl;

    public string GetImageDataDes() => _imageDataDes;

    public bool IsZunDownloaded() => File.Exists(GetDisplayImageDes()) && File.Exists(GetImageDataDes());
}
