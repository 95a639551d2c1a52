namespace QuietPieces.Game.Thumbnails;

/// <summary>Does nothing. Lists call it with the row that they show; thumbnails are fetched when they are shown.</summary>
public static class PreDownloadIconMgr
{
    public static void PreDownloadIconsIfNeeded<T>(IReadOnlyList<T> list, int position, bool isSmallIcon) { }
}
