namespace QuietPieces.Game.Downloads;

/// <summary>Fetches pictures before anybody taps them. Off until there is a server. The hearts of the home's large pictures make favourites already.</summary>
public sealed class PreDownloadManager : Singleton<PreDownloadManager>
{
    public void AddListToQueue(List<PictureMeta> pictures, bool forcedAdd, bool isColorIcon) { }

    public bool AddQueueAndMyArt(PaintInfoBase play, bool showTips)
    {
        MyArtManager.instance.InsertToFavorite(play.PictureMeta);
        return true;
    }

    public bool RemoveFromTheQueueAndMyArt(PaintInfoBase play)
    {
        MyArtManager.instance.DeleteFavorite(play.PictureMeta);
        return true;
    }
}

/// <summary>The feature's settings. It keeps the favourites, too.</summary>
public static class PreDownloadHelper
{
    public static bool IsSwitch => QelXMaster.GameConfigBoolValue("zun_pre_dl_switch");
}

/// <summary>Hearts as reports see them.</summary>
public static class PreDownloadReport
{
    private const string Click = "zun_pre_dl_click";

    public static void IconClick85(PictureMeta picture, ItemSource? source)
    {
        QelAppLogUtil.LogAppAction(Click, QelAppLogUtil.PLATFORM_ES, FieldsOf(picture, source));
        QelAppLogUtil.LogAppAction(Click, QelAppLogUtil.PLATFORM_FLURRY);
        QelAppLogUtil.ABLogAppAction(Click, 1);
    }

    public static void IconClick88(PictureMeta picture, ItemSource? source, bool collect)
    {
        var fields = FieldsOf(picture, source);
        fields["already_favorited"] = collect ? 0 : 1;
        QelAppLogUtil.LogAppAction(Click, QelAppLogUtil.PLATFORM_ES, fields);
        QelAppLogUtil.LogAppAction(Click, QelAppLogUtil.PLATFORM_FLURRY, "already_favorited", collect ? "0" : "1");
        if (collect) QelAppLogUtil.ABLogAppAction(Click, 1);
    }

    private static Dictionary<string, object?> FieldsOf(PictureMeta picture, ItemSource? source) => new(source?.Extra ?? []) { ["pic_id"] = picture.GetID() };
}
