using System.Globalization;

namespace QuietPieces.Game.Puzzle;

// The files of a puzzle: those of each difficulty stand beside each other.
public sealed partial class JigsawPictureMeta
{
    private string Number => Difficult.ToString(CultureInfo.InvariantCulture);

    public static string SavePath(PictureMeta picture, string name) => $"{QelFileUtil.InternalPersistentDataPath()}/puzzle/{picture.GetID()}/{name}";

    public static string GetPaintingPngPath(PictureMeta picture, IconSize size) => SavePath(picture, $"progress_{size}_png");

    public string GetProgressSavePath() => SavePath(PictureMeta, "progress_" + Number);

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
