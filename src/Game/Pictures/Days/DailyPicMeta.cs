namespace QuietPieces.Game.Pictures;

/// <summary>A day and its picture, which is null where it is unknown.</summary>
public sealed class DailyPicMeta(string keyMonth, DateTime dateTime, CmsJigsawDailyPicRawMeta rawMeta)
{
    /// <summary>"December 2026".</summary>
    public string KeyMonth { get; } = keyMonth;

    public DateTime DateTime { get; } = dateTime;

    public CmsJigsawDailyPicRawMeta RawMeta { get; } = rawMeta;

    public PictureMeta? PictureMeta { get; } = QelPictureMetaMgr.instance.GetPictureMeta(rawMeta.GetConfigPicList());
}
