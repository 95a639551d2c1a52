namespace QuietPieces.Game.Home;

/// <summary>Lists tell it which row they show. It does nothing with that, and nobody may rely on more.</summary>
public static class PreDownloadIconMgr
{
    public static void PreDownloadIconsIfNeeded<T>(IReadOnlyList<T> list, int position, bool isSmallIcon) { }
}
