namespace QuietPieces.Game.Pictures;

/// <summary>Small questions about a picture's files.</summary>
public static class PaintUtilsOfPictures
{
    extension(PaintUtils)
    {
    /// <summary>Ships with the game.</summary>
    public static bool FileInStreamAssets(PictureMeta picture) => StreamFileHelper.GetConfig().ab.ContainsKey(picture.GetID() + PictureMeta.AssetBundleSuffix);

    public static bool CanPaintWithoutNetwork(PictureMeta picture) => FileInStreamAssets(picture) || picture.PreDownloadStatus == PreDownloadStatus.Completed;

    public static void AddNotNullItem<T>(List<T> items, T? item) where T : class
    {
        if (item is not null) items.Add(item);
    }
}
}
