namespace QuietPieces.Game.Home;

/// <summary>Thumbnails of the large pictures that come next, so that none of them begins empty.</summary>
public sealed class TodayIconPreDownloader
{
    private static readonly TodayIconPreDownloader Instances = new();

    public static TodayIconPreDownloader GetInstances() => Instances;

    /// <summary>The farthest first; places may be empty.</summary>
    public void StartPreDownloadIcon(PictureMeta?[] pictures, Today3Config config)
    {
        bool colours = config.Style == (int)TodayPageConfig.TodayStyle.Style4 && QelXMaster.GameConfigBoolValue("today_big_pic_shader");
        for (int i = pictures.Length - 1; i >= 0; i--)
        {
            if (pictures[i] is not { } picture) continue;
            Fetch(BasePictureItem.GetDisplayInfo(PictureDisplayEnum.RealTime, picture, false));
            if (colours && !picture.IsPuzzle) Fetch(BasePictureItem.GetDisplayInfo(PictureDisplayEnum.Complete, picture, false));
        }
    }

    public void DownloadIcon(string url, string path) =>
        SingletonObj.CreateIns<QelDownloadManager>().IconManager.GetTextureWithCallback(url, path, static (_, _) => { });

    private void Fetch((string Url, string Des) icon) => DownloadIcon(icon.Url, icon.Des);
}
