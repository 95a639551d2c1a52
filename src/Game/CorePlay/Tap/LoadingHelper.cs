namespace QuietPieces.Game.CorePlay;

/// <summary>From a tapped picture to its game.</summary>
public static class LoadingHelper
{
    public static PaintInfoBase GetPainInfo(PictureMeta meta, ItemSource? itemSource, BasePictureItem? basePictureItem) =>
        CorePlayHelper.GetLauncher(meta).CreatePaintInfo(meta, itemSource, basePictureItem);

    public static void Launch(PaintInfoBase paintInfo) => CorePlayHelper.GetLauncher(paintInfo.PictureMeta).LaunchCorePlay(paintInfo);
}
