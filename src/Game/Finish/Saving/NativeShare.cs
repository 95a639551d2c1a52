namespace QuietPieces.Game.Finish;

public enum NativeShareType
{
    Image,
    Video,
}

/// <summary>Hands a picture to other programs.</summary>
public static class NativeShare
{
    private const int ShareTitle = 104048;

    public static void share(NativeShareType type, string path, string message)
    {
        if (type != NativeShareType.Image) return;
        PermissionChecker.Instance.CheckStoragePermission(() =>
        {
            try
            {
                Platform.Shell.Share(path, QelLanguage.GetTextWithId(ShareTitle, "Quiet Pieces"), message);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                QelLog.LogFatal(QelErrorDomain.QelErrorDomain_CorePlay, $"Share Image ENGINE: {e.Message}", FatalLevel.Normal);
            }
        });
    }
}
