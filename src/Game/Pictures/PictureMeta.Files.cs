using System.Globalization;

namespace QuietPieces.Game.Pictures;

/// <summary>Where its files are: at the server, in the installation, in the data folder.</summary>
public sealed partial class PictureMeta
{
    public const string IconSaveFolder = "itemImage/";
    public const string ZunSuffix = ".zun";
    public const string ThumbnailSuffix = "i.png";
    public const string SmallThumbnailSuffix = "i_s.png";
    public const string CompleteThumbnailSuffix = "it.png";
    public const string SmallCompleteThumbnailSuffix = "it_s.png";
    public const string CompleteWallpaperThumbnailSuffix = "it_o.png";
    public const string SmallCompleteWallpaperThumbnailSuffix = "it_s_o.png";
    public const string SmallSizeSuffix = "_s";
    public const string UsrOwnPictureSuffix = "_u.png";
    public const string UsrOwnThumbnailSuffix = "_u_s.jpg";
    public const string JsonData = "_pdata_36.json";
    public const string AssetBundleSuffix = "_a";

    /// <summary>Each with its twin at the same place of the other list.</summary>
    public static readonly string[] ThumbnailNormalList = [ThumbnailSuffix, CompleteThumbnailSuffix, CompleteWallpaperThumbnailSuffix];
    public static readonly string[] ThumbnailSmallList = [SmallThumbnailSuffix, SmallCompleteThumbnailSuffix, SmallCompleteWallpaperThumbnailSuffix];

    // Most pictures are never asked for theirs.
    private Dictionary<string, string>? _iconUrls, _iconPaths;
    private string _picDirId = "", _paintingPngPath = "";

    private static string Root => QelFileUtil.RootPersistentDataPath();

    private static string Small => DeviceUtils.ShouldUseSmallSizePaintResource() ? SmallSizeSuffix : "";

    public static string GetIconBaseUrl() => QelXMaster.GameConfigStringValue("x_pic_url_release");

    public string GetPicDir()
    {
        if (_picDirId.Length > 0) return _picDirId;
        return _pictureUserMeta.PicDir.Length > 0 ? _pictureUserMeta.PicDir : _pictureRawMeta.GetPicDir();
    }

    public void SetPicDirId(string folder)
    {
        _picDirId = folder;
        ForgetAddresses();
    }

    /// <summary>The beginning that all its files share.</summary>
    public string GetResourceBaseUrl() => InFolder(GetPicDir());

    public string GetPakAssetBundleUrl() => InFolder(GetPicDir() + Small + AssetBundleSuffix);

    public string GetPakUrl(int version) => InFolder(GetPicDir() + (version >= 2 ? $"_v{version}" : "") + Small + ZunSuffix);

    /// <summary>The newest first; packages of version 2 and later can't be read.</summary>
    public List<int> GetZunVersionList()
    {
        if (_pictureRawMeta.Version.Length == 0) return [];
        return [.. _pictureRawMeta.Version.Split('|').Reverse()
            .Select(static v => int.TryParse(v, CultureInfo.InvariantCulture, out int version) ? version : 0).Where(static v => v <= 1).Distinct()];
    }

    public string GetIconUrl() => IconUrl(ThumbnailSuffix);

    public string GetSmallIconUrl() => IconUrl(SmallThumbnailSuffix);

    public string GetCompleteIconUrl() => IconUrl(CompleteThumbnailSuffix);

    public string GetSmallCompleteIconUrl() => IconUrl(SmallCompleteThumbnailSuffix);

    public string GetWallpaperCompleteIconUrl() => IconUrl(CompleteWallpaperThumbnailSuffix);

    public string GetSmallWallpaperCompleteIconUrl() => IconUrl(SmallCompleteWallpaperThumbnailSuffix);

    public string GetThumbnailUrl(bool isSmall) => isSmall ? GetSmallIconUrl() : GetIconUrl();

    public string GetCompleteThumbnailUrl(bool isSmall) => isSmall ? GetSmallCompleteIconUrl() : GetCompleteIconUrl();

    public string GetCompleteWallpaperThumbnailUrl(bool isSmall) => isSmall ? GetSmallWallpaperCompleteIconUrl() : GetWallpaperCompleteIconUrl();

    public string GetPakFullPath() => $"{Root}/PictureData/Zun/{GetID()}{ZunSuffix}";

    public string GetPakAssetBundleFullPath() => $"{Root}/PictureData/Zun/{GetID()}{AssetBundleSuffix}";

    public bool IsZunDownloaded() => File.Exists(GetPakFullPath()) && File.Exists(GetPakAssetBundleFullPath());

    public string GetUserOwnPicturePath() => UserOwnPicturePath(GetID());

    /// <summary>For lists: the photo itself would take nine times the memory.</summary>
    public string GetUserOwnThumbnailPath() => UserOwnThumbnailPath(GetID());

    public static string OwnPictures => $"{Root}/OwnPictures";

    public static string UserOwnPicturePath(string id) => $"{OwnPictures}/{id}{UsrOwnPictureSuffix}";

    public static string UserOwnThumbnailPath(string id) => $"{OwnPictures}/{id}{UsrOwnThumbnailSuffix}";

    public string GetThumbnailSavePath(bool isSmall) => IconPath(isSmall ? SmallThumbnailSuffix : ThumbnailSuffix);

    public string GetCompleteThumbnailSavePath(bool isSmall) => IconPath(isSmall ? SmallCompleteThumbnailSuffix : CompleteThumbnailSuffix);

    /// <summary>The picture as the player left it.</summary>
    public string GetPaintingPngPath()
    {
        if (_paintingPngPath.Length > 0) return _paintingPngPath;
        if (!IsPuzzle) return _paintingPngPath = DataStorager.GetPngPath(GetID());
        var info = new GetPaintPngInfo(this);
        JigsawGetPaintingPng?.Invoke(info);
        return _paintingPngPath = info.PngPath;
    }

    /// <summary>Whether a tap can lead into it now. Asks the disk, so not while scrolling.</summary>
    public bool CanEnterPainting(bool isSmallIcon)
    {
        if (_paintStatus >= PaintStatus.START || PaintUtils.CanPaintWithoutNetwork(this)) return true;
        if (IsUserOwnPic) return File.Exists(GetUserOwnPicturePath());
        return (DirectEnterPaint || File.Exists(GetThumbnailSavePath(isSmallIcon)) || File.Exists(GetCompleteThumbnailSavePath(isSmallIcon)))
            && QelUtils.IsNetworkAvailable();
    }

    private string InFolder(string name) => Join(GetIconBaseUrl(), $"{GetID()}/{GetPicDir()}/{name}");

    private static string Join(string address, string relative) =>
        address.Length == 0 || address.EndsWith('/') ? address + relative : $"{address}/{relative}";

    private string IconUrl(string suffix)
    {
        if ((_iconUrls ??= []).TryGetValue(suffix, out string? known)) return known;
        return _iconUrls[suffix] = BuildIconUrl(suffix);
    }

    /// <summary>What ships with the game comes first, in the other size rather than from afar.</summary>
    private string BuildIconUrl(string suffix)
    {
        var shipped = StreamFileHelper.GetConfig().pic;
        string folder = GetPicDir();
        bool isSmall = suffix.Contains(SmallSizeSuffix, StringComparison.Ordinal);
        int place = Array.IndexOf(isSmall ? ThumbnailSmallList : ThumbnailNormalList, suffix);
        string twin = (isSmall ? ThumbnailNormalList : ThumbnailSmallList)[place];
        if (shipped.TryGetValue(folder + suffix, out string? address) || shipped.TryGetValue(folder + twin, out address)) return address;
        return InFolder(folder + suffix);
    }

    private string IconPath(string suffix)
    {
        if ((_iconPaths ??= []).TryGetValue(suffix, out string? known)) return known;
        return _iconPaths[suffix] = QelUtils.GetCacheFilePath(IconSaveFolder + GetPicDir() + suffix);
    }

    private void ForgetAddresses() => (_iconUrls, _iconPaths) = (null, null);
}
