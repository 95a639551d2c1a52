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

    /// <summary>The answer tells whether the others can have it.</summary>
    public static void share(NativeShareType type, string path, string message, Action<bool> callback)
    {
        if (type != NativeShareType.Image)
        {
            callback(false);
            return;
        }

        PermissionChecker.Instance.CheckStoragePermission(() => Platform.Shell.Share(path, QelLanguage.GetTextWithId(ShareTitle, "Quiet Pieces"), message, shared =>
        {
            ShowResultToast(shared);
            callback(shared);
        }));
    }

    public static void ShowResultToast(bool success)
    {
        if (success) MgrToast.ShowToast<ToastUIDoneTips01_2>(new BaseDataToast(5001322, "Copied. Paste it wherever you like"));
        else MgrToast.ShowToast<ToastUIDoneTips01_3>(new BaseDataToast(5001323, "The picture can't be copied"));
    }
}
