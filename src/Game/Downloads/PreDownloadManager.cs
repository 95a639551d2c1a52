namespace QuietPieces.Game.Downloads;

/// <summary>Fetches pictures before anybody taps them. Off until there is a server.</summary>
public sealed class PreDownloadManager : Singleton<PreDownloadManager>
{
    public void AddListToQueue(List<PictureMeta> pictures, bool forcedAdd, bool isColorIcon) { }
}

/// <summary>The feature's settings. It keeps the favourites, too.</summary>
public static class PreDownloadHelper
{
    public static bool IsSwitch => QelXMaster.GameConfigBoolValue("zun_pre_dl_switch");
}
